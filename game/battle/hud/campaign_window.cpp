#include "game/battle/hud/campaign_window.h"

#include "engine/sound/sound.h"
#include "game/battle/flow/battle_setup.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan {

using namespace Engine;

void GamePlayWindowController::OnPropertiesSet() {
  GamePlayWindowCommon::OnPropertiesSet();
  // Offers that adverts would pay for.
  for (SceneObject* offer : {&goldAdsButton->Object(), watchAdCallHeroButton.Get(), blockPanel.Get()})
    offer->SetActive(false);
  objFinalWave->SetActive(false);
  CallWave::Instance()->onFinalWave.Set(this, [this] { ShowWarningFinalWave(); });
  CallWave::Instance()->onShowNewEnemy.Set(this, [this](const std::vector<int>& ids) { btnNewEnemy->ShowButton(ids); });
  BattleSetup::SpawnMap(Properties().campaignId);
  PutOnMap();
  SpawnHeroesLater();
  GamePlayControllerBase::Instance()->State = GamePlayState::Init;
  PlayAmbienceMusic();
}

void GamePlayWindowController::ShowWarningFinalWave() {
  objFinalWave->SetActive(true);
  Sound::Play(SoundConstant::FINAL_WAVE);
  Run(FinalWave(), Scope::Active);
}

Routine GamePlayWindowController::FinalWave() {
  co_await Wait(2);
  objFinalWave->SetActive(false);
}

}  // namespace Drevan
