#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/kit/small_widgets.h"
#include "game/screens/notices.h"

namespace Drevan {

// The player is banned from contests. There is no way past it.
class PopupPlayerBanWindow final : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> txtTitle;
  Engine::Ref<Engine::Button> btnLink;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(PopupPlayerBanWindow, txtTitle, btnLink)

// Between two seasons: when the Cup opens again.
class PopupServerMaintainWindow final : public AWindowController<PopupServerMaintainWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtContent;
  Engine::Ref<TimeCountDownUi> timeCountDown;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(PopupServerMaintainWindow, txtTitle, txtContent, timeCountDown)

void TellCupIsClosed();

}  // namespace Drevan
