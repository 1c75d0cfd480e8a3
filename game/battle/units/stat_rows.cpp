#include "game/battle/units/stat_rows.h"

#include "game/data/defense.h"
#include "game/data/enemies.h"
#include "game/data/heroes.h"
#include "game/data/towers.h"

namespace Drevan {

// The columns that all who fight have.
template <class Row>
static void ConfigureFighter(RPGStatCollection& stats, const Row& row) {
  using enum RPGStatType;
  stats.SetBase(Health, row.health);
  stats.SetBase(MoveSpeed, row.moveSpeed);
  stats.SetBase(AttackSpeed, row.attackSpeed);
  stats.SetBase(Armor, row.armor);
  stats.SetBase(Resistance, row.resistance);
  stats.SetBase(Damage, row.damage);
  stats.SetBase(CritChance, row.critChance);
  stats.SetBase(CritDamage, row.critDamage);
  stats.SetBase(CritDamageBonus, 0);
}

// And those who come back.
template <class Row>
static void ConfigureAlly(RPGStatCollection& stats, const Row& row) {
  using enum RPGStatType;
  ConfigureFighter(stats, row);
  stats.SetBase(HpRegeneration, row.hpRegeneration);
  stats.SetBase(TimeRevive, row.timeRevive);
  stats.SetBase(BlockEnemy, float(row.blockEnemy));
}

void ConfigureStats(RPGStatCollection& stats, const EnemyStatBase& row) { ConfigureFighter(stats, row); }

void ConfigureStats(RPGStatCollection& stats, const SoldierData& row) { ConfigureAlly(stats, row); }

void ConfigureStats(RPGStatCollection& stats, const HeroStatBase& row) {
  using enum RPGStatType;
  ConfigureAlly(stats, row);
  stats.SetBase(RangeDetect, row.detectRangeAttack);
  for (RPGStatType type : {CooldownReduction, LifeSteal, ArgonyEffect, ArgonyRatio, MiseryEffect, MiseryRatio})
    stats.SetBase(type, 0);
}

void ConfigureStats(RPGStatCollection& stats, const DefensivePointStatBase& row) {
  using enum RPGStatType;
  stats.SetBase(Health, float(row.hp));
  stats.SetBase(Armor, 0);
  stats.SetBase(Resistance, 0);
}

}  // namespace Drevan
