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
  void SetReward(const std::vector<Reward>& rewards, float left);

 private:
  std::optional<GridReward> cells;
};
COMPONENT_OF(InfoCheatDailyQuestController, MoreStarController, rewardPanel)

// A chest on the bar of the day's points.
class DailyQuestItemCheatUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> vfx, cheatClose, cheatOpen;
  Engine::Ref<Engine::Label> txtPoint;
  Engine::Ref<Engine::Button> btnCheat;

  void InitCheat(const AchievementDaily& chest, float left, std::function<void()> tapped);
  void OnCreate() override;

 private:
  std::function<void()> onTap;
};
COMPONENT(DailyQuestItemCheatUi, vfx, cheatClose, cheatOpen, txtPoint, btnCheat)

class DailyQuestProgressController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> imgProgress;
  std::vector<Engine::Ref<DailyQuestItemCheatUi>> cheats;
  Engine::Ref<Engine::Label> textCurrPoint;
  Engine::Ref<InfoCheatDailyQuestController> popupInfo;

  std::function<void()> OnClaimReward;  // a chest was opened

  void ShowUi();

 private:
  void Tap(const AchievementDaily& chest, float left);
};
COMPONENT(DailyQuestProgressController, imgProgress, cheats, textCurrPoint, popupInfo)

}  // namespace Drevan
