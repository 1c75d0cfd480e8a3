#pragma once

#include "game/core/assets/tables.h"

namespace Drevan {

namespace Spell {
struct SpellData;
}
struct BuffBase;
struct BuffExchangeDatabase;
struct DefensivePointData;
struct EnemyData;
struct HeroData;
struct TowerData;

// The tables of all that fights. Whoever has a table is there: EnemyData3001.csv makes enemy 3001. What RECORD_OF
// describes as EnemyData3001 reads it; one that has nothing of its own needs no such class. An id without a table gives
// none.
class UnitDataBase : public TableFolder {
 public:
  UnitDataBase() : TableFolder("CSV/Units") {}

  const HeroData* GetHeroById(int heroId);
  const TowerData* GetTowerById(int towerId);
  const EnemyData* GetEnemyById(int enemyID);
  const Spell::SpellData* GetSpellDataById(int idSpell);
  const DefensivePointData* GetDefensivePointData(int dfpId);
  const BuffBase* GetDefenseModeBuff(int buffId);
  const BuffExchangeDatabase& LoadBuffExchange();

  // The ids of all that there are, from the lowest on.
  static const std::vector<int>& Enemies();
  static const std::vector<int>& Spells();
};

}  // namespace Drevan
