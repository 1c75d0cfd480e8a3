#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Asks for stars in the store.
class PopupRatingWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> btnYes, btnNo;

 protected:
  void AddListeners() override;
};
COMPONENT(PopupRatingWindowController, btnYes, btnNo)

SCREEN(popup_rating)

}  // namespace Drevan
