#pragma once

#include "game/battle/units/stats.h"
#include "game/battle/units/status/status_over_time.h"

// What takes control from a unit, or slows it. A new one takes the place of the last of its type.
namespace Drevan {

class Dummy;

// Nothing but the end of its time wakes the unit. One in the middle of a skill isn't stunned.
class StunStatus final : public StatusOverTime {
 public:
  explicit StunStatus(const StatusOverTimeConfig& config) : StatusOverTime(StatusType::Stun, config, false) {}

 protected:
  void Begin() override;
  void Finish(End how) override;
};

// Stops an enemy, its pose included, and takes a chill off it.
class EnemyFreezeOverTime final : public StatusOverTime {
 public:
  explicit EnemyFreezeOverTime(const StatusOverTimeConfig& config)
      : StatusOverTime(StatusType::Freeze, config, false) {}

 protected:
  void Begin() override;
  void Finish(End how) override;

 private:
  ModifierId slow = 0;
};

// Slows walking and attacks by a share. Nothing happens to who is frozen.
class ColdStatusOverTime final : public StatusOverTime {
 public:
  ColdStatusOverTime(const StatusOverTimeConfig& config, float slowDownPercent)
      : StatusOverTime(StatusType::Cold, config, false), slowDownPercent(slowDownPercent) {}

 protected:
  void Begin() override;
  void Finish(End how) override;

 private:
  float slowDownPercent;
  ModifierId attackSlow = 0, moveSlow = 0;
  bool isCold = false;
};
using EnemyColdOverTime = ColdStatusOverTime;

// Makes an enemy fight the creator, until its time is over or the creator walks away; asked once a second.
class TauntStatusOverTime : public StatusOverTime {
 public:
  explicit TauntStatusOverTime(const StatusOverTimeConfig& config) : TauntStatusOverTime(StatusType::Taunt, config) {}

 protected:
  TauntStatusOverTime(StatusType type, StatusOverTimeConfig config);
  void Tick() override;
  void Finish(End how) override;

 private:
  bool hasBegun = false;
};

// The same for who is stunned or frozen, too. It counts as a stun.
class AttractiveOverTime final : public TauntStatusOverTime {
 public:
  explicit AttractiveOverTime(const StatusOverTimeConfig& config) : TauntStatusOverTime(StatusType::Stun, config) {}
};

// Sends an enemy back along its way. Nothing happens to who is held by another control.
class TerrifyStatus final : public StatusOverTime {
 public:
  explicit TerrifyStatus(const StatusOverTimeConfig& config) : StatusOverTime(StatusType::Terrify, config, false) {}

 protected:
  void Begin() override;
  void Finish(End how) override;
};

// No skills.
class SilentStatus final : public StatusOverTime {
 public:
  explicit SilentStatus(const StatusOverTimeConfig& config) : StatusOverTime(StatusType::Silent, config, false) {}

 protected:
  void Begin() override;
  void Finish(End how) override;
};

}  // namespace Drevan
