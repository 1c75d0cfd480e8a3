#pragma once

#include "game/data/unit_types.h"

// What lies in the inventory. Items are shared with the screens that show them, so one that was used up stays readable
// until the last screen has let go of it.
namespace Drevan {

struct ItemInventoryBase {
  ItemInventoryBase() = default;
  ItemInventoryBase(int id, int quantity, int inventoryType)
      : itemId(id), quantity(quantity), inventoryType(inventoryType) {}
  virtual ~ItemInventoryBase() = default;

  int itemId = 0;  // for a rune its serial number, for fragments the rarity of the spells they belong to
  std::int64_t quantity = 0;
  int inventoryType = 0;
  int rarity = 0, level = 1;
};
RECORD(ItemInventoryBase, PROPERTY(itemId), PROPERTY(quantity), PROPERTY(inventoryType), PROPERTY(rarity),
       PROPERTY(level))

// One spell with its spare copies, which serve to upgrade it.
struct SpellItem : ItemInventoryBase {
  SpellItem() = default;
  SpellItem(int id, int quantity, int inventoryType, int level);

  std::int64_t GetFragments() const { return quantity - 1; }
  bool IsLevelMax() const;

  int heroIdEquip = 0;
};

struct SpellFragmentItem : ItemInventoryBase {
  using ItemInventoryBase::ItemInventoryBase;
};

struct SkinItem : ItemInventoryBase {
  using ItemInventoryBase::ItemInventoryBase;
  int heroIdEquip = 0;
};

// What a rune or a set of runes does to one stat of the hero who wears it.
struct RuneStatChange : StatChange {
  bool stacks = false;
};

struct RuneItem : ItemInventoryBase {
  RuneItem() = default;
  RuneItem(int id, int quantity, int inventoryType, int level);

  int GetRuneKind() const;  // 0 to 11
  bool IsKnown() const;     // else it is from a damaged save, and counts for nothing
  void EquipRune(int heroId) { heroIdEquip = heroId; }
  void UnequipRune() { heroIdEquip = 0; }
  bool IsEquipped() const { return heroIdEquip > 0; }
  int GetMaxLevel() const;
  bool IsLevelMax() const { return level >= GetMaxLevel(); }
  std::vector<RuneStatChange> GetStatChanges() const;

  int heroIdEquip = 0;
  int runeIdConvert = 0;  // kind and rarity in one number
};

}  // namespace Drevan
