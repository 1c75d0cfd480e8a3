#pragma once

#include "engine/base/dict.h"
#include "engine/widgets/controls.h"
#include "game/battle/hud/touch_ui.h"

namespace Drevan {

namespace Map {
class PointCallSpawn;
}

// Calls the next wave early. It stands where a lane comes in, while somebody is to come there: the first tap shows who,
// the second one calls. Until the wave comes by itself, each second that is saved pays gold.
class StartWaveButton final : public UIGameplay {
 public:
  Engine::Ref<Engine::SceneObject> pointer, iconTick;
  Engine::Ref<Engine::Image> nextWaveTimer, myIcon;
  Engine::Ref<Engine::Label> lbGold;
  Engine::Ref<Engine::Button> btnCallWave;

  Engine::Signal<StartWaveButton&> onStartButtonConfirmed, onStartButtonUnconfirmed;  // opened, closed again

  void InitButton(const Map::PointCallSpawn& point);
  const Engine::Dict<int, int>& EnemyInLane() const { return dictEnemyInLane; }  // the enemy's id to how many

  void InitInfoWave();  // of the wave that comes next
  void ShowNextWave();  // and the time until then
  void HideButton();

  void Open() override;
  void Close() override;
  UI_STATE GetUIType() const override { return UI_STATE::Soft; }

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnClick();
  void ShowIcon();
  void ShowGold();

  int laneId = 0, shownGold = -1;
  Engine::Dict<int, int> dictEnemyInLane;
  bool isConfirm = false;
};
COMPONENT(StartWaveButton, pointer, iconTick, nextWaveTimer, myIcon, lbGold, btnCallWave)

}  // namespace Drevan
