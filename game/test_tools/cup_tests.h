#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

// In the Cup's lobby, for testers: the season as they want it, whatever the server says.
class TournamentTestTool final : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> testPanel;
  Engine::Ref<Engine::Button> toggleButton;

  void OnCreate() override;
};
COMPONENT(TournamentTestTool, testPanel, toggleButton)

}  // namespace Drevan
