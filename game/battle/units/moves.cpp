#include "game/battle/units/moves.h"

#include "engine/time/frame.h"
#include "game/battle/units/unit.h"

namespace Drevan {

using namespace Engine;

void SingleMove::SetTarget(Vec2 place) {
  if (owner.State().IsLockState()) return;
  target = place;
  followed = nullptr;
  owner.Flip(place.x);
  owner.Spine().Play(Motion::Move);
}

void SingleMove::SetTarget(Unit& unit) {
  if (owner.State().IsLockState()) return;
  SetTarget(unit.Place());
  followed = unit;
}

bool SingleMove::Execute() {
  if (isHalted || !owner.State().CanMove()) return false;
  owner.Spine().KeepPace();
  if (const Unit* unit = followed.Get()) target = unit->Place();
  const Vec2 place = owner.Place(), way = target - place;
  const float step = std::max(owner.Stats().Value(RPGStatType::MoveSpeed), 0.f) * Time::Delta(), left = way.Length();
  if (left > step) {
    owner.SetPlace(place + way * (step / left));
    return false;
  }
  owner.SetPlace(target);
  return true;
}

void MultiMove::SetTarget(PathLine::Points newRoute) {
  route = std::move(newRoute);
  next = 0;
  isExecuting = false;
}

void MultiMove::Execute() {
  if (next >= route.size()) return;
  if (!std::exchange(isExecuting, true)) singleMove.SetTarget(route[next]);
  if (!singleMove.Execute()) return;
  if (++next < route.size()) return singleMove.SetTarget(route[next]);
  isExecuting = false;
  if (onFinish) onFinish();
}

void MultiMove::Face() {
  if (next >= route.size()) return;
  isExecuting = true;
  singleMove.SetTarget(route[next]);
}

std::span<const Vec2> MultiMove::TargetList() const {
  return next + 1 < route.size() ? std::span(route).subspan(next + 1) : std::span<const Vec2>();
}

Vec2 MultiMove::Ahead(float seconds) const {
  Vec2 place = owner.Place();
  float left = std::max(owner.Stats().Value(RPGStatType::MoveSpeed), 0.f) * seconds;
  for (std::size_t i = next; i < route.size(); i++) {
    const Vec2 leg = route[i] - place;
    const float length = leg.Length();
    if (left <= length) return length > 0 ? place + leg * (left / length) : place;
    left -= length;
    place = route[i];
  }
  return place;
}

}  // namespace Drevan
