#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/screens/buy_confirm.h"

namespace Drevan {

// Asks before something is paid for, in one of two ways.
class BuyConfirmWindowController : public AWindowController<BuyConfirmWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent, quantity, lbYes, lbNo;
  Engine::Ref<Engine::Button> btnYes, btnNo;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void CloseAnd(std::function<void()> act);
};
COMPONENT(BuyConfirmWindowController, txtTile, txtContent, quantity, lbYes, lbNo, btnYes, btnNo)

}  // namespace Drevan
