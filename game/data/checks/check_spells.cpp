/*
 * Holds the spell catalogue, the battle data of the spells and their texts against each other. It
 * first goes from the catalogue to the spells that UnitDataBase lists, then from those back to
 * their data, prices and texts, so a spell missing on either side is noticed. The
 * getMoreSpellConfigs come last, checked against the catalogue.
 */
#include "game/core/utilities/ultilities.h"
#include "game/data/checks/table_check.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

void CheckSpellTables(TableCheck& check) {
  auto& catalogue = check.Read<Spell::SpellDataBases>("CSV/Inventory/");
  for (const Spell::SpellDataBase& spell : catalogue.spellDataBases)
    check.Expect(std::ranges::count(UnitDataBase::Spells(), spell.spellStatDatas.id), "spellDataBases",
                 "there is no spell {0}", spell.spellStatDatas.id);
  for (int id : UnitDataBase::Spells()) {
    const int family = Ultilities::GetSpellIdFamily(id);
    // The catalogue sets the measure: with 5 levels there, the lists of the battle data are asked
    // for 5 rows below.
    int levels = catalogue.GetSpellLevelMax(id);
    const Spell::SpellData* data = GameContainer::Instance().Get<UnitDataBase>().GetSpellDataById(id);
    // Everything below reads through data, so a spell without it goes no further.
    if (!check.IsRead(Format("CSV/Units/Spell{0}Data", id), data)) continue;
    check.Expect(levels > 0, "spellStats", "CSV/Inventory/SpellDataBases has no prices for spell {0}", id);
    // In battle all lists are read at the spell's level.
    for (const Engine::Field& field : RecordOfKind(*data).Fields())
      check.ExpectRows(*data, field.name, std::size_t(levels));
    for (const Spell::SpellStatBase& row : data->spellStats) {
      check.Expect(row.useType == SpellUseType::Manually, "spellStats, use_type", "nobody could cast it");
      check.Expect(row.cooldown > 0, "spellStats, cooldown", "it must be above 0");
    }
    for (const char* text : {"spell_name_{0}", "spell_default_description_{0}"})
      check.NeedText("spell", Format(text, family));
    // The text is checked against the number of values that the spell gives at level 1: three
    // values from GetDescStatSkillActive mean 3 here.
    check.NeedText("spell", Format("active_description_{0}", family), int(data->GetDescStatSkillActive(1).size()));
    check.NeedText("spell", Format("passive_description_{0}", family), int(data->GetDescStatSkillPassive(1).size()));
  }
  for (const Spell::SpellConfig& spell : check.Read<Spell::GetMoreSpellConfig>("CSV/Inventory/").getMoreSpellConfigs) {
    const Spell::SpellDataBase* known = catalogue.GetSpellDataBase(spell.spellId);
    check.Expect(known && known->spellStatDatas.rarity == spell.rarity &&
                     catalogue.GetSpellLevelMax(spell.spellId) >= spell.spellLevel,
                 "getMoreSpellConfigs", "no spell {0} has this rarity and level", spell.spellId);
  }
}

}  // namespace Drevan
