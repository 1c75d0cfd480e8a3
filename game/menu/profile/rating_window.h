#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Asks for stars in the store.
class PopupRatingWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> txtTile;
  Engine::Ref<Engine::Button> btnYes, btnNo;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(PopupRatingWindowController, txtTile, btnYes, btnNo)

}  // namespace Drevan
