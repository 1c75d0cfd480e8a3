#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"
#include "game/core/ui/properties.h"

namespace Drevan {

// A popup that tells of a feature and leads there.
struct UnlockSystemWindowProperties : WindowProperties {
  using Act = std::function<void()>;

  UnlockSystemWindowProperties() = default;
  UnlockSystemWindowProperties(std::string title, std::string content1, std::string content2, Engine::Picture icon,
                               bool isUnlockMode, std::string lbOk, Act okCallback = {}, Act noOnClick = {},
                               bool canNotClose = false)
      : title(std::move(title)),
        content1(std::move(content1)),
        content2(std::move(content2)),
        icon(icon),
        lbButtonYes(std::move(lbOk)),
        isUnlockMode(isUnlockMode),
        okOnClick(std::move(okCallback)),
        noOnClick(std::move(noOnClick)),
        canNotClose(canNotClose) {}

  std::string title, content1, content2;
  Engine::Picture icon;
  std::string lbButtonYes;
  bool isUnlockMode = false;  // with confetti
  Act okOnClick, noOnClick;
  bool canNotClose = false;
};

}  // namespace Drevan
