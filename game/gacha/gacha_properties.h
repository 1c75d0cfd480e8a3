#pragma once

#include "game/core/ui/properties.h"
#include "game/core/ui/screen.h"
#include "game/data/gacha.h"

namespace Drevan {

NAMED_ENUM(GachaTabId, None = -1, Spell, Rune)

struct GachaWindowProperties {
  GachaTabId tabId = GachaTabId::None;  // none: the one that was shown last
};
SCREEN(gacha_scene, GachaWindowProperties)

struct RuneGachaInfoProperty {
  SummonType summonType = SummonType::Normal;
};
SCREEN(rune_gacha_info, RuneGachaInfoProperty)
struct SpellGachaInfoProperty {
  SummonType summonType = SummonType::Normal;
};
SCREEN(spell_gacha_info, SpellGachaInfoProperty)

}  // namespace Drevan
