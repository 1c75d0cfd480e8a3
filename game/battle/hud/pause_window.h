#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// A paused battle's settings and ways out. Who opens it has stopped the battle; it goes on once this has closed.
class GamePauseWindowController : public AWindowController<> {
 public:
  enum class ButtonState { Close, Replay, Home, Surrender };

  Engine::Ref<Engine::Button> btnReplay, btnHome, btnSurrender;
  Engine::Ref<Engine::Label> lbReplay, lbHome, lbSurrender;

  void OnCreate() override;
  void SetLocalization() override;

 protected:
  void OnPropertiesSet() override;

 private:
  struct WayOut;
  void Ask(const WayOut& way);
  void Leave();
  void Resume() const;

  ButtonState buttonState = ButtonState::Close;  // by which the battle is being left
};
COMPONENT(GamePauseWindowController, btnReplay, btnHome, btnSurrender, lbReplay, lbHome, lbSurrender)

}  // namespace Drevan
