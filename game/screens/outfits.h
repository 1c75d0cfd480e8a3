#pragma once

namespace Drevan {

namespace Skin {
struct SkinItem;
}

// skin_info_window
struct SkinInfoWindowProperties {
  const Skin::SkinItem* skinItem = nullptr;
};

}  // namespace Drevan
