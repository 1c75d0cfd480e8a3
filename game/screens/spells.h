#pragma once

#include <memory>

#include "game/core/ui/screen.h"

// What the windows about spells are opened with.
namespace Drevan {

struct SpellItem;

struct SpellInfoWindowProperties {
  std::shared_ptr<SpellItem> spellItem;
  int currHero = 0;  // who would carry it
};
SCREEN(popup_spell_info, SpellInfoWindowProperties)

// Any spell at its first level.
struct ItemSpellInfoWindowProperties {
  int spellId = 0;
};
SCREEN(popup_item_spell_info, ItemSpellInfoWindowProperties)

// Scraps that fit every spell of its rarity become scraps of this one.
struct SpellConversionWindowProperties {
  std::shared_ptr<SpellItem> spellItem;
};
SCREEN(popup_shard_conversion, SpellConversionWindowProperties)

}  // namespace Drevan
