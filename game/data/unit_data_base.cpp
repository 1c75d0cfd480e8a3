
#include "game/data/unit_data_base.h"
#include "game/data/bosses.h"
#include "game/data/defense.h"
#include "game/data/heroes.h"
#include "game/data/spells.h"
#include "game/data/towers.h"

namespace Drevan {

namespace {

// Which class reads the table of an id.
template <class Base>
using Kinds = std::map<int, const Base* (*)(const std::string& path)>;

template <class Base, class Table>
const Base* Read(const std::string& path) {
  return Tables::Get<Table>(path);
}

template <class Base>
const Base* Find(const Kinds<Base>& kinds, int id, const std::string& path) {
  auto kind = kinds.find(id);
  return kind == kinds.end() ? nullptr : kind->second(path);
}

}  // namespace

const HeroData* UnitDataBase::GetHeroById(int heroId) {
  static const Kinds<HeroData> kinds = {
      {1001, &Read<HeroData, HeroData1001>}, {1002, &Read<HeroData, HeroData1002>},
      {1003, &Read<HeroData, HeroData1003>}, {1004, &Read<HeroData, HeroData1004>},
      {1005, &Read<HeroData, HeroData1005>}, {1006, &Read<HeroData, HeroData1006>},
      {1007, &Read<HeroData, HeroData1007>}, {1009, &Read<HeroData, HeroData1009>},
  };
  return Find(kinds, heroId, "CSV/Units/HeroData" + std::to_string(heroId));
}

const TowerData* UnitDataBase::GetTowerById(int towerId) {
  static const Kinds<TowerData> kinds = {
      {2001, &Read<TowerData, TowerData2001>}, {2002, &Read<TowerData, TowerData2002>},
      {2003, &Read<TowerData, TowerData2003>}, {2004, &Read<TowerData, TowerData2004>},
      {2005, &Read<TowerData, TowerData2005>}, {2006, &Read<TowerData, TowerData2006>},
      {2007, &Read<TowerData, TowerData2007>}, {2008, &Read<TowerData, TowerData2008>},
  };
  return Find(kinds, towerId, "CSV/Units/TowerData" + std::to_string(towerId));
}

const EnemyData* UnitDataBase::GetEnemyById(int enemyID) {
  // All others from 3001 to 3038 have no skills.
  static const Kinds<EnemyData> kinds = {
      {3005, &Read<EnemyData, EnemyData3005>},   {3006, &Read<EnemyData, EnemyData3006>},
      {3007, &Read<EnemyData, EnemyData3007>},   {3008, &Read<EnemyData, EnemyData3008>},
      {3009, &Read<EnemyData, EnemyData3009>},   {3010, &Read<EnemyData, EnemyData3010>},
      {3011, &Read<EnemyData, EnemyData3011>},   {3012, &Read<EnemyData, EnemyData3012>},
      {3015, &Read<EnemyData, EnemyData3015>},   {3016, &Read<EnemyData, EnemyData3016>},
      {3017, &Read<EnemyData, EnemyData3017>},   {3020, &Read<EnemyData, EnemyData3020>},
      {3023, &Read<EnemyData, EnemyData3023>},   {3024, &Read<EnemyData, EnemyData3024>},
      {3026, &Read<EnemyData, EnemyData3026>},   {3027, &Read<EnemyData, EnemyData3027>},
      {3028, &Read<EnemyData, EnemyData3028>},   {3029, &Read<EnemyData, EnemyData3029>},
      {3030, &Read<EnemyData, EnemyData3030>},   {3031, &Read<EnemyData, EnemyData3031>},
      {3033, &Read<EnemyData, EnemyData3033>},   {3034, &Read<EnemyData, EnemyData3034>},
      {3035, &Read<EnemyData, EnemyData3035>},   {3036, &Read<EnemyData, EnemyData3036>},
      {3037, &Read<EnemyData, EnemyData3037>},   {3038, &Read<EnemyData, EnemyData3038>},
      {30201, &Read<EnemyData, EnemyData30201>},
  };
  std::string path = "CSV/Units/EnemyData" + std::to_string(enemyID);
  const EnemyData* enemy = Find(kinds, enemyID, path);
  return enemy || enemyID < 3001 || enemyID > 3038 || kinds.contains(enemyID) ? enemy : Tables::Get<EnemyData>(path);
}

const Spell::SpellData* UnitDataBase::GetSpellDataById(int idSpell) {
  using Spell::SpellData;
  static const Kinds<SpellData> families = {
      {4001, &Read<SpellData, Spell::Spell4001Data>}, {4003, &Read<SpellData, Spell::Spell4003Data>},
      {4004, &Read<SpellData, Spell::Spell4004Data>}, {4005, &Read<SpellData, Spell::Spell4005Data>},
      {4006, &Read<SpellData, Spell::Spell4006Data>}, {4011, &Read<SpellData, Spell::Spell4011Data>},
  };
  bool isKnown = !Engine::NameOf(SpellId(idSpell)).empty();
  return isKnown ? Find(families, idSpell > 9999 ? idSpell / 10 : idSpell,
                        "CSV/Units/Spell" + std::to_string(idSpell) + "Data")
                 : nullptr;
}

const DefensivePointData* UnitDataBase::GetDefensivePointData(int dfpId) {
  static const Kinds<DefensivePointData> kinds = {
      {8001, &Read<DefensivePointData, DefensivePoint8001Data>},
      {8004, &Read<DefensivePointData, DefensivePoint8004Data>},
      {8005, &Read<DefensivePointData, DefensivePoint8005Data>},
  };
  return Find(kinds, dfpId, "CSV/Units/DefensivePoint" + std::to_string(dfpId) + "Data");
}

const BuffBase* UnitDataBase::GetDefenseModeBuff(int buffId) {
  static const Kinds<BuffBase> kinds = {
      {7001, &Read<BuffBase, Buff7001>}, {7002, &Read<BuffBase, Buff7002>}, {7003, &Read<BuffBase, Buff7003>},
      {7004, &Read<BuffBase, Buff7004>}, {7005, &Read<BuffBase, Buff7005>}, {7006, &Read<BuffBase, Buff7006>},
  };
  return Find(kinds, buffId, "CSV/DefenseModeBuff/Buff" + std::to_string(buffId));
}

const BuffExchangeDatabase& UnitDataBase::LoadBuffExchange() {
  return Tables::GetOrEmpty<BuffExchangeDatabase>("CSV/DefenseModeBuff/BuffExchangeDatabase");
}

}  // namespace Drevan
