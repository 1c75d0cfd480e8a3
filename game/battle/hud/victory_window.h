#pragma once

#include <optional>

#include "engine/motion/skeleton.h"
#include "engine/widgets/controls.h"
#include "game/battle/hud/hero_end_battle.h"
#include "game/core/ui/back_key.h"
#include "game/core/ui/screen_controller.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

// A won stage. What it brings has been paid already.
struct GameVictoryWindowProperties {
  using HeroExp = GamePlayControllerBase::HeroExp;

  int modedId = 0, worldId = 0, stageId = 0, star = 0;
  std::vector<Reward> rewards;
  Engine::Dict<int, HeroExp> infoAddHeroExp;
};
SCREEN(game_victory, GameVictoryWindowProperties)

// Stars, rewards and what the heroes learned, one after the other, and the ways on. The battle stands still meanwhile.
class GameVictoryWindowController : public AWindowController<GameVictoryWindowProperties>,
                                    public Corvel::UIFramework::AnswersBackKey {
 public:
  Engine::Ref<Engine::SceneObject> grid, txtRewards, blockPanel, confetti;
  Engine::Ref<Engine::Skeleton> skeletonGraphic;
  Engine::Ref<Engine::Button> btnNextStage, btnReplay, btnWatchAds, btnHome;
  std::vector<Engine::Ref<HeroEndBattle>> heroesEndBattle;

  Engine::SceneObject& ButtonNextStage() const { return btnNextStage->Object(); }
  void LockAllButton() { SetButtonsEnabled(false); }
  void UnlockAllButton() { SetButtonsEnabled(true); }

  void OnCreate() override;
  void OnBackKey() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void PlayAnimation();
  void ShowWaysOn();
  void HandleEvent(Engine::Name event);
  void ShowRewards();
  void ShowBonus(bool hasShow);  // the prizes once more for a show
  void WatchAdsClick();
  void ShowNewHeroes() const;
  void OnNextStage();
  void SetButtonsEnabled(bool enabled);
  void Gone();

  int CampaignId() const;

  std::optional<GridReward> gridReward;
  std::vector<Reward> bonus;  // of the shows so far
  int shows = 0;
};
COMPONENT(GameVictoryWindowController, grid, txtRewards, blockPanel, confetti, skeletonGraphic, btnNextStage, btnReplay,
          btnWatchAds, btnHome, heroesEndBattle)

}  // namespace Drevan
