#include "game/battle/flow/tower_point_controller.h"

#include "engine/motion/sprite.h"
#include "game/battle/flow/camera_controller.h"

namespace Drevan {

using namespace Engine;

void TowerPointController::ShowSign(bool shown) {
  if (auto* sign = Get<Sprite>()) sign->isShown = shown;
}

bool TowerPointController::ShowsTowerAt(Vec2 place) const {
  constexpr Rect picture{-0.55f, -0.2f, 1.1f, 1.5f};
  return myTower && picture.Contains(place - Position().Flat());
}

bool TowerPointController::HidesAt(Vec2 feet) const {
  constexpr Rect behind{-0.8f, 0, 1.6f, 1.1f};
  return myTower && behind.Contains(feet - Position().Flat());
}

void TowerPointController::Build(Unit& building) {
  myTower = building;
  ShowSign(false);
}

void TowerPointController::Sell() {
  if (Unit* tower = myTower.Get()) tower->Remove();
  myTower = nullptr;
  ShowSign(true);
}

void TowerPointController::SetStunPowerPoint(float seconds) {
  if (currentState != ActionState::Stun) Run(Stun(seconds));
}

Routine TowerPointController::Stun(float seconds) {
  currentState = ActionState::Stun;
  co_await Wait(seconds);
  currentState = ActionState::None;
}

bool TowerPointController::OnTapped(CameraController& camera) {
  camera.HandlePointTowerOption(*this);
  return true;
}

void TowerPointController::OnPressed() {
  if (currentState != ActionState::Stun) PressingTowerPoint(*this);
}

void TowerPointController::OnDespawn() {
  myTower = nullptr;
  currentState = ActionState::None;
  ShowSign(true);
}

}  // namespace Drevan
