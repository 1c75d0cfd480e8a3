#pragma once

#include "game/data/unit_types.h"

// What the battle calls the kinds and states of its units.
namespace Drevan {

enum class UnitType { None = -1, Hero, Tower, Enemy };  // who may not be a target is None; soldiers count as heroes
enum class UnitClassType { None = -1, Assassin, Warrior, Witch, Archer };

NAMED_ENUM(UnitSize, Tiny, Small, Hero, MiniBoss, Boss)

NAMED_ENUM(ActionState, None, Idle, Move, Appear, AttackMelee, AttackRange, UseSkill, Die, Reborn, Invisible, Stun,
           SkillPassive1, SkillPassive2, SkillPassive3, SkillPassive4, Rally, Skill1, Skill2, Turn, Terrify, GetHurt,
           Cloak)

NAMED_ENUM(AttackType, None = -1, Melee, Range, DOT)
// Tells hits apart whose source matters to somebody.
enum class DamageDetectType { None = -1, NormalAttack, SkillPassive2 = 2 };

// The first five take control away; of those that hold a unit, the lower number goes before the higher.
enum class StatusType {
  Stun,
  Freeze,
  Taunt,
  Silent,
  Terrify,
  HealInstantOverTime,
  HealPercentOverTime,
  ShieldPoint,
  DOT,
  DOTFollowTrigger,
  ModifierStatOverTime,
  Bleed,
  Poison,
  BuffMoveSpeed,
  Slow,
  Cold,
  Cloak,
  WeakenArmor,
};

// How large effects on a unit are, and how high above its feet they sit.
struct UnitSizeConstants {
  static float GetUnitSize(UnitSize size) { return Row(size).scale; }
  static float GetUnitPosEffect(UnitSize size) { return Row(size).height; }

 private:
  struct Measures {
    float scale, height;
  };
  static constexpr Measures Row(UnitSize size) {
    constexpr Measures rows[] = {{0.8f, 0.12f}, {1.2f, 0.25f}, {1.2f, 0.25f}, {2.2f, 0.53f}, {3.3f, 1.38f}};
    return std::size_t(size) < std::size(rows) ? rows[std::size_t(size)] : Measures{1, 0};
  }
};

}  // namespace Drevan
