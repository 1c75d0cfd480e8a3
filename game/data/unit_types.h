#pragma once

#include "engine/record/record.h"

// What all rooms call the properties of battle units.
namespace Drevan {

NAMED_ENUM(DamageType, None = -1, Physical, Magical, True)

// How a unit moves, or which units another one can reach.
NAMED_ENUM(MoveType, None = -1, Ground, Fly, All)

NAMED_ENUM(PriorityTargetType, None = -1, Marginal, Random, Close, Fly)

NAMED_ENUM(TraitEnemyType, None = -1, Trickster, Warmonger, Skirmisher)

NAMED_ENUM(EffectOnType, None = -1, Hero, GroundEnemy, FlyEnemy, All)

NAMED_ENUM(HeroClasses, Melee, Ranged, Tank, Assassin, Aoe, Summoner, Control, Buff, Debuff)

NAMED_ENUM(RPGStatType, None, Health, MoveSpeed, AttackSpeed, Armor, Resistance, Damage, CritChance = 8, CritDamage,
           DetectBlock, HpRegeneration, CooldownRegeneration, TimeRevive, BlockEnemy, CooldownReduction, LifeSteal,
           RangeDetect, DamageReduceBullet, SpawnTimeBarrack, CritDamageBonus, SkillActiveCooldown, PoolDamage,
           ArgonyEffect, ArgonyRatio, MiseryEffect, MiseryRatio)

// In this order modifiers change a stat: value = TotalAdd + (1 + TotalPercent) * (BaseAdd + (1 + BasePercent) * base).
NAMED_ENUM(ModifierType, BaseAdd, BasePercent, TotalAdd, TotalPercent)

// What a skill, a rune or an outfit does to one stat. The battle's stat objects apply it.
struct StatChange {
  RPGStatType stat = RPGStatType::None;
  ModifierType order = ModifierType::BaseAdd;
  float value = 0;

  bool operator==(const StatChange&) const = default;
};
RECORD(StatChange, stat, order, value)

}  // namespace Drevan
