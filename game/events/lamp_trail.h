#pragma once

#include "game/events/common/event_quests.h"
#include "game/events/common/event_window.h"
#include "game/events/common/reward_road.h"
#include "game/profile/events/battle_pass_popup.h"
#include "game/screens/events.h"

// The Lamp Trail: a season of thirty lamps. Daily missions bring the wicks that light them.
namespace Drevan {

RewardRoad& LampTrail();
void AddLampTrailProducts();  // what is sold there does more than its rewards say

class BattlePassWindowController : public EventWindowWith<BattlePassWindowProperties> {
 public:
  std::int64_t SecondsLeft() const override;
};
COMPONENT_OF(BattlePassWindowController, EventWindow)

// For testers: all missions at once, or three new ones.
struct CheatMissionBP : Engine::Component {
  Engine::Ref<Engine::Button> cheatShowAllQuest, cheatShuffleQuest;
};
COMPONENT(CheatMissionBP, cheatShowAllQuest, cheatShuffleQuest)

namespace BattlePass {

class BattlePassRewardItem : public RoadGift {
 public:
  Engine::Ref<Engine::SceneObject> offWhenNull, skinEffect, disableLevelBg, enableLevelBg;

  void Repaint(const RewardRoad& road, int stop, bool isPaid) override;
};
COMPONENT_OF(BattlePassRewardItem, RoadGift, offWhenNull, skinEffect, disableLevelBg, enableLevelBg)

class BattlePassHeaderUI : public RoadHead {
 public:
  Engine::Ref<Engine::Label> seasonText, txtPurchasePremiumOrClaimAll;
  Engine::Ref<Engine::Image> progressBar;
  Engine::Ref<Engine::Button> levelUpButton, purchasePremiumOrClaimAllButton, disableClaimAllBtn;

  void Repaint(const RewardRoad& road) override;
};
COMPONENT_OF(BattlePassHeaderUI, RoadHead, seasonText, txtPurchasePremiumOrClaimAll, progressBar, levelUpButton,
             purchasePremiumOrClaimAllButton, disableClaimAllBtn)

class BattlePassContentContainer : public RoadPage {
 public:
  Engine::Ref<Engine::Label> levelMilestoneTxt;
  Engine::Ref<Engine::Image> milestone15Image, milestone30Image;  // the great prizes, of which the next one shows

  void OnCreate() override;
  void OnEnable() override;
  void ShowContainer() override;

 protected:
  RewardRoad& Road() const override { return LampTrail(); }
  const EventName& RepaintEvent() const override { return GamePlayEvent::OnRepaintBattlePass; }
  std::string Rules() const override;
  void BuyPass() override;
  void TapLocked() override { BuyPass(); }
  void AfterGifts() override;

 private:
  void UpdateMileStone();
  void OnPurchaseToken();
};
COMPONENT_OF(BattlePassContentContainer, RoadPage, levelMilestoneTxt, milestone15Image, milestone30Image)

class BattlePassPopupWindow : public AWindowController<BattlePassPopupWindowProperty> {
 public:
  Engine::Ref<Engine::Label> txtNotice;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(BattlePassPopupWindow, txtNotice)

// --- the missions

class ItemQuestBattlePass : public EventQuestRow {};
COMPONENT_OF(ItemQuestBattlePass, EventQuestRow)

class BattlePassMissionsContainer : public EventQuestPage {
 public:
  Engine::Ref<TimeRemainUi> timeCountDown;
  Engine::Ref<CheatMissionBP> _cheatMissionBp;

  void OnCreate() override;

 protected:
  QuestItems Quests() const override;
  std::string Rules() const override;
  const char* Source() const override { return "mission_battle_pass"; }
  void Refresh() override;

 private:
  void DrawAnew(bool all);
};
COMPONENT_OF(BattlePassMissionsContainer, EventQuestPage, timeCountDown, _cheatMissionBp)

}  // namespace BattlePass
}  // namespace Drevan
