#pragma once

#include "game/battle/units/stats.h"
#include "game/battle/units/status/status_over_time.h"

// What hurts, heals, strengthens or hides a unit for a while.
namespace Drevan {

// Hurts at every tick, for the creator's credit.
class DamageOverTime : public StatusOverTime {
 public:
  explicit DamageOverTime(const StatusOverTimeConfig& config) : DamageOverTime(StatusType::DOT, config) {}

 protected:
  DamageOverTime(StatusType type, const StatusOverTimeConfig& config) : StatusOverTime(type, config) {}
  void Hurt(DamageType damageType, AttackType attackType);
  void Tick() override { Hurt(config.damageType, AttackType::DOT); }
};

class PoisonStatus final : public DamageOverTime {
 public:
  explicit PoisonStatus(const StatusOverTimeConfig& config) : DamageOverTime(StatusType::Poison, config) {}

 protected:
  void Tick() override { Hurt(config.damageType, AttackType::None); }
};

// Hurts whenever its owner begins a melee attack.
class BleedStatus final : public DamageOverTime {
 public:
  explicit BleedStatus(const StatusOverTimeConfig& config) : DamageOverTime(StatusType::Bleed, config) {}

 protected:
  void Begin() override;
  void Tick() override {}
  void Finish(End how) override;

 private:
  std::uint32_t hook = 0;
};

// Heals at every tick.
class HealOverTime : public StatusOverTime {
 public:
  explicit HealOverTime(const StatusOverTimeConfig& config) : StatusOverTime(StatusType::HealInstantOverTime, config) {}

 protected:
  void Tick() override;
};
using RegenHpInArea = HealOverTime;

// The same until its owner is well.
class RegenHpOverTime final : public HealOverTime {
 public:
  using HealOverTime::HealOverTime;

 protected:
  void Tick() override;
};

// Changes one stat: slows, haste, rage.
class ModifierStatOverTime : public StatusOverTime {
 public:
  ModifierStatOverTime(const StatusOverTimeConfig& config, RPGStatType stat, const RPGStatModifier& modifier,
                       StatusType type = StatusType::ModifierStatOverTime)
      : StatusOverTime(type, config), stat(stat), modifier(modifier) {}

 protected:
  void Tick() override;
  void Finish(End how) override;

 private:
  RPGStatType stat;
  RPGStatModifier modifier;
  ModifierId id = 0;
};

// Walks faster, and is seen to.
std::shared_ptr<StatusOverTime> Haste(Unit& by, float seconds, const RPGStatModifier& modifier);

// Takes a share of the owner's armour.
class WeakenArmor final : public ModifierStatOverTime {
 public:
  explicit WeakenArmor(const StatusOverTimeConfig& config);
};

// Searches pass over the owner, and it is seen through.
class CloakStatusOverTime final : public StatusOverTime {
 public:
  explicit CloakStatusOverTime(const StatusOverTimeConfig& config) : StatusOverTime(StatusType::Cloak, config) {}

 protected:
  void Begin() override;
  void Finish(End how) override;
};

}  // namespace Drevan
