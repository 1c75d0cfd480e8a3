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

// The tables of all that fights. Get<HeroData1001>() and the like give one by
// its class, the others by id; both are the same object. An id without a table
// gives none.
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
};

}  // namespace Drevan
