#pragma once

#include <optional>

#include "game/data/quest_tables.h"
#include "game/kit/reward_cells.h"
#include "game/menu/home/side_panels.h"

namespace Drevan {

// What a chest holds. A touch beside it closes it.
class InfoCheatDailyQuestController : public MoreStarController {
 public:
  Engine::Ref<Engine::SceneObject> rewardPanel;
  void SetReward(const std::vector<Reward>& rewards, float left, float top);

 private:
  std::optional<GridReward> cells;
};
COMPONENT_OF(InfoCheatDailyQuestController, MoreStarController, rewardPanel)

// A chest on a bar of points.
class DailyQuestItemCheatUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> vfx, cheatClose, cheatOpen;
  Engine::Ref<Engine::Label> txtPoint;
  Engine::Ref<Engine::Button> btnCheat;

  void Show(int points, bool isOpened, bool canOpen);
  void SetGolden();  // the last one
};
COMPONENT(DailyQuestItemCheatUi, vfx, cheatClose, cheatOpen, txtPoint, btnCheat)

// A bar of points with the chests that they open. A tap opens one, or shows what is in it.
class ChestBar : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> imgProgress;
  std::vector<Engine::Ref<DailyQuestItemCheatUi>> cheats;
  Engine::Ref<Engine::Label> textCurrPoint;
  Engine::Ref<InfoCheatDailyQuestController> popupInfo;
  // Where the bar begins, how long it is and how far its chests stand from the upper edge; and where that which shows
  // their gifts hangs, with a unit of its own.
  float barStart = 0, barLength = 0, chestTop = 0, infoTop = 0, infoUnit = 1;

  std::function<void()> OnClaimReward;  // a chest was opened
  std::function<void()> OnLastOpened;   // by a tap, and its gifts were seen

  void ShowUi();

 protected:
  virtual std::vector<AchievementDaily> Chests() const = 0;
  virtual int Points() const = 0;
  virtual bool IsOpened(const AchievementDaily& chest) const = 0;
  virtual std::vector<Reward> Open(const AchievementDaily& chest) = 0;  // pays, and says what is to be shown
  virtual void Claim(const AchievementDaily& chest);                    // a tap on one that can be opened

 private:
  bool CanOpen(const AchievementDaily& chest) const { return Points() >= chest.pointRequire && !IsOpened(chest); }
  void Tap(const AchievementDaily& chest, float middle);
};
COMPONENT(ChestBar, imgProgress, cheats, textCurrPoint, popupInfo, barStart, barLength, chestTop, infoTop, infoUnit)

class DailyQuestProgressController : public ChestBar {
 protected:
  std::vector<AchievementDaily> Chests() const override;
  int Points() const override;
  bool IsOpened(const AchievementDaily& chest) const override;
  std::vector<Reward> Open(const AchievementDaily& chest) override;
};
COMPONENT_OF(DailyQuestProgressController, ChestBar)

}  // namespace Drevan
