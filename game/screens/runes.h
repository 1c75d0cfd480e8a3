#pragma once

#include <memory>

#include "game/core/ui/screen.h"

// What the windows about runes are opened with.
namespace Drevan {

struct RuneItem;

struct RuneInfoWindowProperties {
  std::shared_ptr<RuneItem> runeItem;
  int equipHero = 0;  // who would wear it
};
SCREEN(rune_inventory_info, RuneInfoWindowProperties)

// Any rune at its first level.
struct RuneItemInfoWindowProperties {
  int runeIdConvert = 0;  // kind and rarity
};
SCREEN(rune_item_inventory_info, RuneItemInfoWindowProperties)

}  // namespace Drevan
