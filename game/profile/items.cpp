#include "game/profile/items.h"

#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"

namespace Drevan {

RECORD_OF(SpellItem, ItemInventoryBase, PROPERTY(heroIdEquip))
RECORD_OF(SpellFragmentItem, ItemInventoryBase)
RECORD_OF(SkinItem, ItemInventoryBase, PROPERTY(heroIdEquip))
RECORD_OF(RuneItem, ItemInventoryBase, PROPERTY(heroIdEquip), PROPERTY(runeIdConvert))

namespace {

InventoryDataBase& Database() { return GameContainer::Instance().Get<InventoryDataBase>(); }

}  // namespace

SpellItem::SpellItem(int id, int quantity, int inventoryType, int level)
    : ItemInventoryBase(id, quantity, inventoryType) {
  this->level = level;
  const Spell::SpellDataBase* spell = Database().Get<Spell::SpellDataBases>().GetSpellDataBase(id);
  rarity = spell ? spell->spellStatDatas.rarity : 0;
}

bool SpellItem::IsLevelMax() const { return level >= Database().Get<Spell::SpellDataBases>().GetSpellLevelMax(itemId); }

RuneItem::RuneItem(int id, int quantity, int inventoryType, int level)
    : ItemInventoryBase(id, quantity, inventoryType), runeIdConvert(id) {
  this->level = level;
  rarity = id % 100;
}

int RuneItem::GetRuneKind() const { return InventoryDataBase::GetRuneId(runeIdConvert).first; }

bool RuneItem::IsKnown() const {
  return GameContainer::Instance().GetRuneDismantleDatabase().GetDataBy(GetRuneKind(), rarity) != nullptr;
}

int RuneItem::GetMaxLevel() const {
  const RuneDataBase* data = Database().GetRuneData(runeIdConvert);
  return data ? int(data->runeStatBases.size()) : 0;
}

std::vector<RuneStatChange> RuneItem::GetStatChanges() const {
  const RuneDataBase* data = Database().GetRuneData(runeIdConvert);
  if (!data) return {};
  const RuneStatBase& row = data->GetRuneStatBaseByLevel(level);
  switch (GetRuneKind()) {
    case 5:
    case 7:
    case 8:
    case 9:
      return {{{row.statBonus, ModifierType::TotalAdd, row.ratioBonus}}};
    case 10:
    case 11:
      return {{{row.statBonus, ModifierType::TotalAdd, row.valueBonus}},
              {{row.statApplyChance, ModifierType::TotalAdd, row.ratioBonus}}};
    case 6:
      return {{{row.statBonus, ModifierType::TotalPercent, row.ratioBonus}},
              {{row.statApplyChance, ModifierType::TotalAdd, -row.valueBonus}}};
    default:
      if (row.ratioBonus > 0) return {{{row.statBonus, ModifierType::TotalPercent, row.ratioBonus}}};
      if (row.valueBonus > 0) return {{{row.statBonus, ModifierType::TotalAdd, row.valueBonus}}};
      return {};
  }
}

}  // namespace Drevan
