#pragma once

#include "game/battle/hud/battle_window.h"

namespace Drevan {

// The window of a campaign's battle. It puts the battle on its map.
class GamePlayWindowController final : public GamePlayWindowCommon {
 public:
  Engine::Ref<Engine::SceneObject> objFinalWave, blockPanel, watchAdCallHeroButton;
  Engine::Ref<Engine::Button> goldAdsButton;
  Engine::Ref<Engine::Label> goldAdsText;

  void ShowWarningFinalWave();

 protected:
  void OnPropertiesSet() override;

 private:
  Engine::Routine FinalWave();
};
COMPONENT_OF(GamePlayWindowController, GamePlayWindowCommon, objFinalWave, blockPanel, watchAdCallHeroButton,
             goldAdsButton, goldAdsText)

}  // namespace Drevan
