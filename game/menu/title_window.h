#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/text_field.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// The first screen: a tap anywhere starts the game, once this version is known to be allowed to.
class TapToStartWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::SceneObject> tapToStart, loading, panelCheat;
  Engine::Ref<Engine::Button> btnNews, btnLanguage, btnTapToStart, btnCheat1, btnCheat2, btnEnableCheat;
  Engine::Ref<Engine::TextField> inputCode;
  Engine::Ref<Engine::Label> txtVersion, txtLanguage;

  void OnCreate() override;
  void OnEnable() override;

 protected:
  void OnPropertiesSet() override { SetState(true); }

 private:
  static bool MayGoOn();
  void SetState(bool isTapToStart);
  void OnTapToStart();
  Engine::Routine Loading();
  void StartGame();

  // The test tools open after eleven taps in turn on two hidden buttons, and with a code that the settings hold.
  void OnCheat1();
  void OnCheat2() { countCheat = countCheat % 2 ? countCheat + 1 : 0; }
  void EnableCheat();
  int countCheat = 0;
};
COMPONENT(TapToStartWindowController, tapToStart, loading, panelCheat, btnNews, btnLanguage, btnTapToStart, btnCheat1,
          btnCheat2, btnEnableCheat, inputCode, txtVersion, txtLanguage)

}  // namespace Drevan
