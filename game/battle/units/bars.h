#pragma once

#include "engine/object/fields.h"
#include "engine/time/routine.h"
#include "game/battle/units/unit_enums.h"

namespace Drevan {

class HealthPoint;
class ShieldPoint;

// A small strip beside a unit that tells how much is left of something. Only its frame is switched, so that it may hide
// later.
class FillBar : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> frame, fill;

  void Show(float share);
  void Hide(float delay = 0);  // in game seconds, unless it is shown again before

 private:
  Engine::RoutineHandle hiding;
};
COMPONENT(FillBar, frame, fill)

// Is there as long as its unit is hurt.
class HealthBarController final : public FillBar {
 public:
  void SetHealthBar(HealthPoint& health);

 private:
  void UpdateHealth();

  HealthPoint* health = nullptr;
};
COMPONENT_OF(HealthBarController, FillBar)

// Icons for some statuses, and bars for what stands before a unit's health.
class StatusBarController final : public Engine::Component {
 public:
  Engine::Ref<FillBar> shieldBar, virtualHpBar;

  void AddIconStatus(StatusType type) { SetIcon(type, true); }
  void RemoveIconStatus(StatusType type) { SetIcon(type, false); }
  void AddShieldBar(ShieldPoint& shield);
  void AddVirtualHpBar(HealthPoint& health);

  void OnEnable() override;

 private:
  void SetIcon(StatusType type, bool on);  // the child of its name
};
COMPONENT(StatusBarController, shieldBar, virtualHpBar)

}  // namespace Drevan
