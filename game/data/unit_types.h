#pragma once

#include "engine/record/record.h"

// What all rooms call the properties of battle units.
namespace Drevan {

enum class DamageType { None = -1, Physical, Magical, True };
ENUM(DamageType, None, Physical, Magical, True)

// How a unit moves, or which units another one can reach.
enum class MoveType { None = -1, Ground, Fly, All };
ENUM(MoveType, None, Ground, Fly, All)

enum class PriorityTargetType { None = -1, Marginal, Random, Close, Fly };
ENUM(PriorityTargetType, None, Marginal, Random, Close, Fly)

enum class TraitEnemyType { None = -1, Trickster, Warmonger, Skirmisher };
ENUM(TraitEnemyType, None, Trickster, Warmonger, Skirmisher)

enum class EffectOnType { None = -1, Hero, GroundEnemy, FlyEnemy, All };
ENUM(EffectOnType, None, Hero, GroundEnemy, FlyEnemy, All)

enum class HeroClasses { Melee, Ranged, Tank, Assassin, Aoe, Summoner, Control, Buff, Debuff };
ENUM(HeroClasses, Melee, Ranged, Tank, Assassin, Aoe, Summoner, Control, Buff, Debuff)

enum class RPGStatType {
  None,
  Health,
  MoveSpeed,
  AttackSpeed,
  Armor,
  Resistance,
  Damage,
  CritChance = 8,
  CritDamage,
  DetectBlock,
  HpRegeneration,
  CooldownRegeneration,
  TimeRevive,
  BlockEnemy,
  CooldownReduction,
  LifeSteal,
  RangeDetect,
  DamageReduceBullet,
  SpawnTimeBarrack,
  CritDamageBonus,
  SkillActiveCooldown,
  PoolDamage,
  ArgonyEffect,
  ArgonyRatio,
  MiseryEffect,
  MiseryRatio,
};
ENUM(RPGStatType, None, Health, MoveSpeed, AttackSpeed, Armor, Resistance, Damage, CritChance, CritDamage, DetectBlock,
     HpRegeneration, CooldownRegeneration, TimeRevive, BlockEnemy, CooldownReduction, LifeSteal, RangeDetect,
     DamageReduceBullet, SpawnTimeBarrack, CritDamageBonus, SkillActiveCooldown, PoolDamage, ArgonyEffect, ArgonyRatio,
     MiseryEffect, MiseryRatio)

// In this order modifiers change a stat: value = TotalAdd + (1 + TotalPercent) * (BaseAdd + (1 + BasePercent) * base).
enum class ModifierType { BaseAdd, BasePercent, TotalAdd, TotalPercent };
ENUM(ModifierType, BaseAdd, BasePercent, TotalAdd, TotalPercent)

// What a skill, a rune or an outfit does to one stat. The battle's stat objects apply it.
struct StatChange {
  RPGStatType stat = RPGStatType::None;
  ModifierType order = ModifierType::BaseAdd;
  float value = 0;

  bool operator==(const StatChange&) const = default;
};
RECORD(StatChange, stat, order, value)

}  // namespace Drevan
