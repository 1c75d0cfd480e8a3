#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/scroll_view.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/data/reward.h"

// A calendar of thirty gifts. Each day on which the player comes home brings the next one; days away cost nothing.
namespace Drevan::DailyCheckin {

enum class CheckinUIItemState { Today, Taken, CanTake, Alive };

class DailyCheckinItemUI : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> takenBg, canTakeBg, normalBg, checkbox;
  Engine::Ref<Engine::Label> dayNumber;
  Engine::Ref<Engine::Widget> rewardContainer;

  void Repaint(int day, const Reward& reward, CheckinUIItemState state);
};
COMPONENT(DailyCheckinItemUI, takenBg, canTakeBg, normalBg, checkbox, dayNumber, rewardContainer)

// Shows on the way to the calendar while a gift waits there.
class DailyGiftPrompt : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  void OnCreate() override;
};
COMPONENT(DailyGiftPrompt, icon)

class DailyCheckinWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Widget> itemContainer;
  Engine::Ref<Engine::Button> claimButton, cheatCheckInOneDay, cheatCheckInAllDay;
  Engine::Ref<Engine::Label> claimTxt, progress;
  Engine::Ref<Engine::ScrollView> scrollRect;
  Engine::Ref<TimeRemainUi> timer;

  // Looks in for today, if that hasn't happened yet, and tells the badge whether a gift waits.
  static void AutoCheckin();

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
  void WhileHiding() override;

 private:
  void Initialize();
  void ClaimClick();
  void CheckInForTest(bool allDays);

  std::vector<Reward> canTakeRewards;
};
COMPONENT(DailyCheckinWindowController, itemContainer, claimButton, cheatCheckInOneDay, cheatCheckInAllDay, claimTxt,
          progress, scrollRect, timer)

}  // namespace Drevan::DailyCheckin
