#pragma once

#include "engine/base/dict.h"
#include "engine/widgets/controls.h"

namespace Drevan {

// One kind of enemy of the next wave.
class ItemInfoWaveController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> enemyAvatar;
  Engine::Ref<Engine::Label> lbNumber;
};
COMPONENT(ItemInfoWaveController, enemyAvatar, lbNumber)

// Who comes next on a lane, beside its button.
class WaveInfoController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Widget> goContent;
  Engine::Ref<Engine::SceneObject> arrow;

  void ShowWaveInfo(const Engine::Widget& button, const Engine::Dict<int, int>& dictEnemyInLane);
  void HideInfoWave();
};
COMPONENT(WaveInfoController, goContent, arrow)

}  // namespace Drevan
