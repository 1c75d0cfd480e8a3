#pragma once

#include "engine/object/fields.h"
#include "game/battle/flow/tap_target.h"
#include "game/battle/units/unit.h"

namespace Drevan {

// A place for a tower.
class TowerPointController final : public Engine::Component, public TapTarget {
 public:
  Engine::Vec2 pointRallyDefault;                            // where the first soldiers of a tower gather
  Engine::Signal<TowerPointController&> PressingTowerPoint;  // it was tapped, and isn't stunned
  Engine::Signal<TowerPointController&> StunComes;           // from afar: it will be stunned soon

  Unit* MyTower() const { return myTower.Get(); }
  bool ShowsTowerAt(Engine::Vec2 place) const;               // its picture, not only its foot
  bool HidesAt(Engine::Vec2 feet) const;                     // its tower, half of who stands there, or more
  ActionState CurrentState() const { return currentState; }  // None, or Stun

  void Build(Unit& building);
  void Sell();
  // Nothing can be done here for so many seconds. While one stun lasts, another changes nothing.
  void SetStunPowerPoint(float seconds);

  void OnPressed();

  bool OnTapped(CameraController& camera) override;
  void OnDespawn() override;

 private:
  Engine::Routine Stun(float seconds);
  void ShowSign(bool shown);

  Engine::LifeRef<Unit> myTower;
  ActionState currentState = ActionState::None;
};
COMPONENT(TowerPointController, pointRallyDefault)

}  // namespace Drevan
