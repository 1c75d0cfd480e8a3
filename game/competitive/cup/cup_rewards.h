#pragma once

#include "engine/widgets/list_view.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/data/competitive.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

// A medal and its gifts.
class ItemRewardTournamentUi final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconMedal;
  Engine::Ref<Engine::Label> txtMedal;
  Engine::Ref<Engine::SceneObject> grid;

  void InitData(const TournamentReward::TournamentRewardData& row);

 private:
  std::optional<GridReward> gifts;
};
COMPONENT(ItemRewardTournamentUi, iconMedal, txtMedal, grid)

// What each medal brings at the end of the season; the own one first.
class TournamentRewardWindow final : public AWindowController<> {
 public:
  Engine::Ref<TimeRemainUi> txtTime;
  Engine::Ref<ItemRewardTournamentUi> myReward;
  Engine::Ref<Engine::ListView> scrollRect;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(TournamentRewardWindow, txtTime, myReward, scrollRect)

// The last season's medal brings its gifts as soon as this opens, once.
class TournamentClaimRewardWindow final : public AWindowController<> {
 public:
  Engine::Ref<Engine::Image> iconMedal;
  Engine::Ref<Engine::Label> txtNotice;
  Engine::Ref<Engine::SceneObject> grid;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Pay(const std::vector<Reward>& rewards);

  std::optional<GridReward> gifts;
};
COMPONENT(TournamentClaimRewardWindow, iconMedal, txtNotice, grid)

SCREEN(popup_reward_tournament)
SCREEN(popup_claim_reward_tournament)

}  // namespace Drevan
