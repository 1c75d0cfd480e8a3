#pragma once

#include "game/events/common/event_quests.h"
#include "game/events/common/event_window.h"
#include "game/kit/reward_cells.h"
#include "game/screens/events.h"

// Casimir's Morning: a new hero with bundles, a backpack and what he does before breakfast.
namespace Drevan {

void AddCasimirProducts();  // how many bags were bought counts with the purchase

class NewHeroWindowController : public EventWindowWith<NewHeroWindowProperties> {
 public:
  std::int64_t SecondsLeft() const override;
};
COMPONENT_OF(NewHeroWindowController, EventWindow)

// Casimir alone, or with luggage.
class NewHeroBundleContainer : public TabPage {
 public:
  Engine::Ref<Engine::Label> txtLevel;
  Engine::Ref<Engine::SceneObject> parentRewardBonus;
  Engine::Ref<Engine::Button> btnBuyPack1, btnBuyPack1Disable, btnBuyPack2, btnBuyPack2Disable;

  void OnCreate() override;
  void ShowContainer() override;

 private:
  void BuyClick(std::size_t index);
  std::optional<GridReward> gifts;
};
COMPONENT(NewHeroBundleContainer, txtLevel, parentRewardBonus, btnBuyPack1, btnBuyPack1Disable, btnBuyPack2,
          btnBuyPack2Disable)

// A bag that can be had a few times.
class PanelItemBackpackUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtLimit;
  Engine::Ref<Engine::SceneObject> parentRewardBonus;
  Engine::Ref<Engine::Button> btnBuyPack, btnBuyPackDisable;

  void InitData(std::size_t index);
  void OnCreate() override;

 private:
  std::optional<GridReward> gifts;
};
COMPONENT(PanelItemBackpackUi, txtTitle, txtLimit, parentRewardBonus, btnBuyPack, btnBuyPackDisable)

class NewHeroBackpackContainer : public TabPage {
 public:
  std::vector<Engine::Ref<PanelItemBackpackUi>> panelItemBackpackUis;
  Engine::Ref<Engine::Button> btnInfo;

  void OnCreate() override;
  void ShowContainer() override;
};
COMPONENT(NewHeroBackpackContainer, panelItemBackpackUis, btnInfo)

class ItemQuestNewHero : public EventQuestRow {
 protected:
  std::string Title(const QuestItem& quest) const override;
};
COMPONENT_OF(ItemQuestNewHero, EventQuestRow)

class NewHeroMissionContainer : public EventQuestPage {
 protected:
  QuestItems Quests() const override;
  std::string Rules() const override;
  const char* Source() const override { return "new_hero_mission"; }
};
COMPONENT_OF(NewHeroMissionContainer, EventQuestPage)

}  // namespace Drevan
