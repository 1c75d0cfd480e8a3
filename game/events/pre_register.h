#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

// A gift for everybody who comes in, once.
class PreRegisterWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::SceneObject> grid;
  Engine::Ref<Engine::Button> btnConfirm;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void OnConfirm();
  std::optional<GridReward> gridReward;
  std::vector<Reward> won;  // to be shown once the window has closed
};
COMPONENT(PreRegisterWindowController, grid, btnConfirm)

}  // namespace Drevan
