#pragma once

#include <string>
#include <vector>

#include "engine/widgets/widget.h"

namespace Drevan {

// One of them, by a chance that changes no battle.
std::string AnyOf(const std::vector<std::string>& texts);

// Writes a tip of the guide on its label, each time it is shown, that fits how far the player has come.
class GuideTip : public Engine::Component {
 public:
  void OnEnable() override;
};
COMPONENT(GuideTip)

}  // namespace Drevan
