#include "game/battle/units/status/shield_point.h"

#include "game/battle/units/bars.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

bool ShieldPoint::CanApply(const Unit& to) const { return to.Stats().GetHealth() != nullptr; }

void ShieldPoint::Begin() {
  health = Owner().Stats().GetHealth();
  health->shield = this;
  if (auto* dummy = dynamic_cast<Dummy*>(&Owner()); dummy && dummy->StatusBar())
    dummy->StatusBar()->AddShieldBar(*this);
}

float ShieldPoint::Absorb(float damage) {
  const float through = std::max(damage - value, 0.f);
  value -= damage;
  if (value <= 0.001f) value = 0;
  changed.Emit();
  if (value <= 0) Remove();
  return through;
}

void ShieldPoint::Finish(End) {
  if (health->shield == this) health->shield = nullptr;
  value = 0;
  changed.Emit();
}

}  // namespace Drevan
