#pragma once

#include "game/core/ui/properties.h"
#include "game/data/gacha.h"

namespace Drevan {

NAMED_ENUM(GachaTabId, None = -1, Spell, Rune)

struct GachaWindowProperties {
  GachaTabId tabId = GachaTabId::None;  // none: the one that was shown last
};

struct RuneGachaInfoProperty {
  SummonType summonType = SummonType::Normal;
};
struct SpellGachaInfoProperty {
  SummonType summonType = SummonType::Normal;
};

}  // namespace Drevan
