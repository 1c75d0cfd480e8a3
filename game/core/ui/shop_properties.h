#pragma once

#include "engine/record/record.h"
#include "game/core/ui/screen.h"

namespace Drevan {

NAMED_ENUM(ShopTabId, None = -1, Gem, Crystal, DefensivePoint, Tournament, Subscription)

struct ShopWindowProperties {
  ShopTabId shopTabId = ShopTabId::None;
};
SCREEN(shop_scene, ShopWindowProperties)

}  // namespace Drevan
