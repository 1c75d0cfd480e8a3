#include "game/battle/hud/install.h"

#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/hud/battle_result.h"
#include "game/battle/hud/flying_gold.h"
#include "game/battle/hud/game_play_properties.h"
#include "game/battle/hud/hud_bench.h"
#include "game/battle/hud/tap_dispatcher.h"
#include "game/battle/hud/touch_ui_manager.h"
#include "game/battle/hud/tower_spots.h"
#include "game/battle/hud/wave_controls.h"
#include "game/core/ui/ui_frame.h"

namespace Drevan {

class HudScreens final : public BattleScreens {
 public:
  bool OpenGamePlay() override {
    Engine::SceneObject& battle = GamePlayControllerBase::Instance()->Object();
    battle.GetOrAdd<GamePlayUIManager>();
    battle.GetOrAdd<HandleGamePlayUI>();
    battle.GetOrAdd<StartWaveButtonController>();
    battle.GetOrAdd<TowerSpots>();
    UIFrame* screens = UIFrame::Instance();
    if (!screens || !UIFrame::HasScreen(ScreenIds::game_play)) return false;
    screens->OpenWindow(ScreenIds::game_play, GamePlayWindowProperties(BattleEntry::CampaignId));
    return true;
  }
  void CloseTouchMenus() override {
    auto* manager = GamePlayUIManager::Instance();
    if (!manager) return;
    manager->CloseCurrentUI(true);
    manager->CloseAllUI();
  }
  void ShowCallWave() override {
    if (auto* waves = StartWaveButtonController::Instance()) waves->ShowButtonCallWave();
  }
  void HideCallWave() override {
    if (auto* waves = StartWaveButtonController::Instance()) waves->HideButtonCallWave();
  }
  void ShowExitMark(EndPointController& exit, bool shown) override {
    if (auto* waves = StartWaveButtonController::Instance()) waves->ShowExitMark(exit, shown);
  }
  void ShowGoldEarned(Engine::Vec2 from) override { ShowFlyingGold(from); }
  void ShowResult(const GamePlayController& battle) override { ShowBattleResult(battle); }
};

void InstallBattleHud() {
  static HudScreens screens;
  Port<BattleScreens>::Fill(&screens);
  InstallHudBench();
}

}  // namespace Drevan
