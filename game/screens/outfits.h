#pragma once

#include "game/core/ui/screen.h"

namespace Drevan {

namespace Skin {
struct SkinItem;
}

struct SkinInfoWindowProperties {
  const Skin::SkinItem* skinItem = nullptr;
};
SCREEN(skin_info_window, SkinInfoWindowProperties)

}  // namespace Drevan
