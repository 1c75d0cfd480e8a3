#pragma once

#include "game/core/ui/tabs.h"
#include "game/data/season_events.h"
#include "game/kit/reward_cells.h"

// The Thank-You Shelf: what the player spends in the shop brings points, and those open gifts.
namespace Drevan::EventIAPPool {

class EventIAPCheatUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> btn;
  Engine::Ref<Engine::Image> activeIcon, inactiveIcon, tickIcon, glowEffect;
  Engine::Ref<Engine::Label> achievePointTxt;

  void ShowUi(const EventIAPPoolDataItem& item, bool isSelected);
};
COMPONENT(EventIAPCheatUi, btn, activeIcon, inactiveIcon, tickIcon, glowEffect, achievePointTxt)

class EventIAPPoolContainer : public TabPage {
 public:
  Engine::Ref<Engine::Button> btnInfo, btnClaim, btnDisabled, btnRight, btnRightDisable, btnLeft, btnLeftDisable;
  Engine::Ref<Engine::Label> currentPointText, txtDisableButton;
  Engine::Ref<Engine::Image> imgProgress;
  std::vector<Engine::Ref<EventIAPCheatUi>> cheats;
  Engine::Ref<Engine::SceneObject> rewardsContainer;

  void ShowContainer() override;
  void OnCreate() override;

 private:
  std::vector<Reward> GetReward() const;  // of the one that is looked at
  void SelectCurrentCanClaim();
  void Select(int index);
  void Repaint();
  void OnClickClaimReward();

  int current = 0;
  std::optional<GridReward> gifts;
};
COMPONENT(EventIAPPoolContainer, btnInfo, btnClaim, btnDisabled, btnRight, btnRightDisable, btnLeft, btnLeftDisable,
          currentPointText, txtDisableButton, imgProgress, cheats, rewardsContainer)

// How far the bar has come, in milestones: half a step more between two of them.
float FilledSteps(std::span<const EventIAPPoolDataItem> items, std::int64_t points);

}  // namespace Drevan::EventIAPPool
