#pragma once

#include "engine/base/signal.h"
#include "game/battle/units/status/status_over_time.h"

namespace Drevan {

class HealthPoint;

// Takes damage in place of its owner's health, up to its base value. A unit has one at a time, the newest.
class ShieldPoint : public StatusOverTime {
 public:
  explicit ShieldPoint(const StatusOverTimeConfig& config)
      : StatusOverTime(StatusType::ShieldPoint, config, false), value(config.baseValue) {}

  float Value() const { return value; }
  // Answers what gets through.
  float Absorb(float damage);

  Engine::Signal<> changed;

 protected:
  bool CanApply(const Unit& to) const override;
  void Begin() override;
  void Finish(End how) override;

 private:
  float value;
  HealthPoint* health = nullptr;
};

}  // namespace Drevan
