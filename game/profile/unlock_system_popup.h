#pragma once

#include <functional>

#include "engine/draw/pictures.h"
#include "game/core/ui/properties.h"

namespace Drevan {

// A popup that tells of a feature and leads there.
struct UnlockSystemWindowProperties : WindowProperties {
  using Act = std::function<void()>;

  std::string title, content1, content2;
  Engine::Picture icon;  // none: without one
  bool isUnlockMode = false;
  std::string lbButtonYes;
  Act okOnClick, noOnClick;  // each runs after the popup has closed
  bool canNotClose = false;
};

}  // namespace Drevan
