#pragma once

#include <memory>

// What the windows about spells are opened with.
namespace Drevan {

struct SpellItem;

struct SpellInfoWindowProperties {
  std::shared_ptr<SpellItem> spellItem;
  int currHero = 0;  // who would carry it
};

// Any spell at its first level.
struct ItemSpellInfoWindowProperties {
  int spellId = 0;
};

// Scraps that fit every spell of its rarity become scraps of this one.
struct SpellConversionWindowProperties {
  std::shared_ptr<SpellItem> spellItem;
};

}  // namespace Drevan
