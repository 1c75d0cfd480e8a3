#pragma once

#include "game/core/ui/properties.h"
#include "game/data/gacha.h"

namespace Drevan {

enum class GachaTabId { None = -1, Spell, Rune };
ENUM(GachaTabId, None, Spell, Rune)

struct GachaWindowProperties : WindowProperties {
  explicit GachaWindowProperties(GachaTabId tabId = GachaTabId::None) : tabId(tabId) {}
  GachaTabId tabId;  // none: the one that was shown last
};

struct RuneGachaInfoProperty : WindowProperties {
  explicit RuneGachaInfoProperty(SummonType summonType = SummonType::Normal) : summonType(summonType) {}
  SummonType summonType;
};
struct SpellGachaInfoProperty : WindowProperties {
  explicit SpellGachaInfoProperty(SummonType summonType = SummonType::Normal) : summonType(summonType) {}
  SummonType summonType;
};

}  // namespace Drevan
