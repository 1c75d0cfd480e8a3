#include "game/data/unit_data_base.h"

#include "engine/assets/assets.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/defense.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/skill_rows.h"
#include "game/data/spells.h"
#include "game/data/towers.h"

namespace Drevan {

static const std::string units = "CSV/Units/";

// The table "EnemyData{0}" of an id, read by the class of that name, or by that of another id.
template <class Base>
static const Base* Find(const std::string& folder, std::string_view pattern, int id, std::optional<int> kind = {}) {
  static std::map<int, const Base*> known;  // units ask all the time
  if (const auto found = known.find(id); found != known.end()) return found->second;
  const std::string path = folder + Format(pattern, id);
  const Base* table = Tables::Exists(path) ? Tables::GetKind<Base>(path, Format(pattern, kind.value_or(id))) : nullptr;
  if (table) known.emplace(id, table);
  return table;
}

// The ids that have such a table.
static std::vector<int> Ids(std::string_view pattern) {
  std::vector<int> ids;
  for (const auto& file : std::filesystem::directory_iterator(Engine::Assets::Folder() / units)) {
    const std::string name = file.path().stem().string();
    const std::size_t digit = name.find_first_of("0123456789");
    if (digit == name.npos) continue;
    const int id = std::atoi(name.c_str() + digit);
    if (Format(pattern, id) == name) ids.push_back(id);
  }
  std::ranges::sort(ids);
  return ids;
}

const HeroData* UnitDataBase::GetHeroById(int heroId) { return Find<HeroData>(units, "HeroData{0}", heroId); }
const TowerData* UnitDataBase::GetTowerById(int towerId) { return Find<TowerData>(units, "TowerData{0}", towerId); }
const EnemyData* UnitDataBase::GetEnemyById(int enemyID) { return Find<EnemyData>(units, "EnemyData{0}", enemyID); }

const EnemyData& EnemyTable(int enemyId) {
  static const EnemyData none;
  const EnemyData* table = GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(enemyId);
  return table ? *table : none;
}

const Spell::SpellData* UnitDataBase::GetSpellDataById(int idSpell) {
  return Find<Spell::SpellData>(units, "Spell{0}Data", idSpell, Ultilities::GetSpellIdFamily(idSpell));
}

const DefensivePointData* UnitDataBase::GetDefensivePointData(int dfpId) {
  return Find<DefensivePointData>(units, "DefensivePoint{0}Data", dfpId);
}

const BuffBase* UnitDataBase::GetDefenseModeBuff(int buffId) {
  return Find<BuffBase>("CSV/DefenseModeBuff/", "Buff{0}", buffId);
}

const BuffExchangeDatabase& UnitDataBase::LoadBuffExchange() {
  return Tables::GetOrEmpty<BuffExchangeDatabase>("CSV/DefenseModeBuff/BuffExchangeDatabase");
}

const std::vector<int>& UnitDataBase::Enemies() {
  static const std::vector<int> ids = Ids("EnemyData{0}");
  return ids;
}

const std::vector<int>& UnitDataBase::Spells() {
  static const std::vector<int> ids = Ids("Spell{0}Data");
  return ids;
}

}  // namespace Drevan
