#pragma once

#include "engine/widgets/text_field.h"
#include "game/events/common/event_quests.h"
#include "game/quests/daily_bar.h"

// Seven Evenings: each day's quests light one window of a house, and two windows hold a chest.
namespace Drevan {

struct SevenDaysMissionChestUi : Engine::Component {
  Engine::Ref<Engine::SceneObject> vfx, goCheckPoint, chestClose;
  Engine::Ref<Engine::Label> txtPoint;
  Engine::Ref<Engine::Button> btnCheat;
};
COMPONENT(SevenDaysMissionChestUi, vfx, goCheckPoint, chestClose, txtPoint, btnCheat)

class SevenDaysMissionProcessController : public Engine::Component {
 public:
  Engine::Ref<InfoCheatDailyQuestController> popupInfo;
  std::vector<Engine::Ref<SevenDaysMissionChestUi>> chests;

  void ShowUi();
  // Chests open by themselves: pays for those that are due, and says what is to be shown.
  static std::vector<Reward> OpenChests();
};
COMPONENT(SevenDaysMissionProcessController, popupInfo, chests)

class ItemSevenDaysQuest : public EventQuestRow {
 protected:
  int Done(const QuestItem& quest) const override { return std::min(EventQuestRow::Done(quest), NeedOf(quest)); }
};
COMPONENT_OF(ItemSevenDaysQuest, EventQuestRow)

class SevenDaysMissionController : public EventQuestPage {
 public:
  Engine::Ref<SevenDaysMissionProcessController> progressUi;
  Engine::Ref<Engine::SceneObject> goCheat;
  Engine::Ref<Engine::TextField> questInputID;
  Engine::Ref<Engine::Button> btnCheat;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void ShowContainer() override;

 protected:
  QuestItems Quests() const override;
  std::string Rules() const override;
  const char* Source() const override { return "event_seven_day"; }
  std::vector<Reward> Claim(const QuestItems& list) override;
  void Refresh() override;
  void Pay(const std::vector<Reward>& rewards) override;

 private:
  bool offersGift = false;  // once what was claimed has been shown
};
COMPONENT_OF(SevenDaysMissionController, EventQuestPage, progressUi, goCheat, questInputID, btnCheat)

}  // namespace Drevan
