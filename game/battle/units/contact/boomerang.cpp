/*
 * Moves a thrown object out to a turning point by the clock, then back to its thrower by speed,
 * until it is near enough to be despawned. InitBoomerang sets the course for both parts.
 */
#include "game/battle/units/contact/boomerang.h"

#include "engine/object/pool.h"
#include "engine/time/frame.h"
#include "engine/time/tween.h"
#include "game/battle/units/unit.h"

namespace Drevan {

using namespace Engine;

void Boomerang::InitBoomerang(Unit& by, Vec2 towards, float distance, float seconds, std::function<void()> finish) {
  owner = by;
  start = back = Position().Flat();
  // Only the direction of `towards` counts: from (0, 0) towards (3, 4) with distance 10 it turns
  // at (6, 8).
  turn = start + (towards - start).Normalized() * distance;
  duration = seconds;
  time = 0;
  isReturning = false;
  onFlyFinish = std::move(finish);
  const Vec2 way = turn - start;
  if (way != Vec2()) Object().SetRotation(std::atan2(way.y, way.x) / degree);
}

void Boomerang::OnUpdate(float deltaTime) {
  if (!isReturning) {
    time += deltaTime;
    // A duration of 0 skips the division and puts it at the turn at once.
    Object().SetPosition(Lerp(start, turn, time < duration ? Eased(Ease::Out, time / duration) : 1));
    if (time >= duration) ReturnPart();
    return;
  }
  constexpr float near = 0.15f;
  if (restLeft > 0) return void(restLeft -= Time::RealDelta());
  // From 16 towards 10 in 0.02 s it loses a tenth of the difference and has 15.4 left.
  if (speed > slowest) speed = Engine::Lerp(speed, slowest, std::clamp(5 * deltaTime, 0.f, 1.f));
  // When the thrower is gone, `back` keeps his last known place.
  if (const Unit* thrower = owner.Get()) back = thrower->Place();
  const Vec2 place = Position().Flat(), way = back - place;
  const float left = way.Length();
  if (left <= near) return EndProcess();
  // Capped at the whole way, so a long frame can't carry it past.
  Object().SetPosition(place + way * std::min(speed * deltaTime / left, 1.f));
}

void Boomerang::ReturnPart() {
  isReturning = true;
  speed = fastest;
  restLeft = rest;
  if (auto told = std::exchange(onFlyFinish, nullptr)) told();
}

void Boomerang::EndProcess() { Pool::Despawn(Object()); }

}  // namespace Drevan
