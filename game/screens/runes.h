#pragma once

#include <memory>

// What the windows about runes are opened with.
namespace Drevan {

struct RuneItem;

struct RuneInfoWindowProperties {
  std::shared_ptr<RuneItem> runeItem;
  int equipHero = 0;  // who would wear it
};

// Any rune at its first level.
struct RuneItemInfoWindowProperties {
  int runeIdConvert = 0;  // kind and rarity
};

}  // namespace Drevan
