#pragma once

#include "engine/base/ref.h"
#include "game/battle/units/unit_enums.h"

namespace Drevan {

class Dummy;
class Unit;

// One hit on its way from an attacker to a victim.
struct DamageInfo {
  Engine::LifeRef<Unit> creator;  // none for what no unit did, or when it is gone by now
  int creatorId = 0;              // also of one that is gone
  float value = 1;                // before the victim's defences
  bool isCritical = false;
  DamageType damageType = DamageType::Physical;
  AttackType attackType = AttackType::Melee;
  DamageDetectType damageDetectType = DamageDetectType::None;
  bool showVfxNormalAtk = false;  // the victim shows that it was hit

  DamageInfo() = default;
  // Of the creator's kind of damage.
  explicit DamageInfo(Unit& creator, float value = 1);

  std::string ToString() const;
};

// What a blow of the attacker is worth, by its stats and by chance.
struct GetDamageCalculation {
  float value;
  bool isCritical;

  static GetDamageCalculation Calculate(const Unit& attacker);
};

// What a hit does to a unit with such armour and resistance.
struct TakeDamageCalculation {
  static float Calculate(const Unit& victim, const DamageInfo& info);
};

}  // namespace Drevan
