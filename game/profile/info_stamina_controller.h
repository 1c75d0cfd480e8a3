#pragma once

#include "game/core/ui/small_widgets.h"

namespace Drevan {

// Says when stamina comes back, and goes when the player touches something else.
class InfoStaminaController : public Engine::Component {
 public:
  Engine::Ref<Engine::Widget> bgr;
  Engine::Ref<TimeRemainUi> timeRemainNext, timeRemainFull;

  void ShowUi();

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
};
COMPONENT(InfoStaminaController, bgr, timeRemainNext, timeRemainFull)

}  // namespace Drevan
