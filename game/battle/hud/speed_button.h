#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

// Normal or double speed.
class ButtonSpeedUpController final : public Engine::Component {
 public:
  static constexpr float SPEED_UP = 2;

  Engine::Ref<Engine::Button> btnSpeedUp;
  Engine::Ref<Engine::SceneObject> border;

  void SpeedUpButton();

  void OnCreate() override;
  void OnEnable() override { Show(false); }
  void OnDisable() override { Show(false); }

 private:
  void Show(bool isFast);
  Engine::Ref<Engine::SceneObject> effect;
};
COMPONENT(ButtonSpeedUpController, btnSpeedUp, border)

}  // namespace Drevan
