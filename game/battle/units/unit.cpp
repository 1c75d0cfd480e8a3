#include "game/battle/units/unit.h"

#include "game/core/base/math_utils.h"
#include "game/core/update/invoke.h"

namespace Drevan {

using namespace Engine;

void Unit::OnCreate() { spine = MakeSpine(); }

void Unit::OnEnable() {
  state.Reset();
  SetShown(true);
  SetAlpha(1);
  if (!notSetUpZAxis) SetPlace(Place());
  GlobalUpdateSystem::Join(*this);
}

void Unit::OnDisable() {
  statuses.RemoveAll();
  state.Reset();
  ::Invoke::InvokeProxy::Iinvoke().CancelInvoke(*this);
  GlobalUpdateSystem::Leave(*this);
}

void Unit::OnDespawn() {
  stats = &ownStats;
  stats->ClearStatModifiers();
  spine->SetFrozen(false);
}

static Routine RemoveLater(Unit& unit, float seconds, RPGStatType stat, ModifierId modifier) {
  co_await Wait(seconds);
  unit.Stats().RemoveStatModifier(stat, modifier);
}

void Unit::AddStatModifierFor(float seconds, RPGStatType stat, const RPGStatModifier& modifier) {
  if (ModifierId added = Stats().AddStatModifier(stat, modifier)) Run(RemoveLater(*this, seconds, stat, added));
}

void Unit::Flip(float positionX) {
  const Vec2 scale = Object().LocalScale();
  const bool left = positionX < Place().x;
  if (left != (scale.x < 0)) Object().SetLocalScale({-scale.x, scale.y});
}

void Unit::SetPlace(Vec2 place) {
  Object().SetPosition({place, UnitPositionUtils::ComputeZCoordinateFollowYCoordinate(place.y)});
}

void Unit::SetShown(bool shown) {
  if (Skeleton* figure = spine->GetSkeleton()) figure->isShown = shown;
  if (SceneObject* bar = Object().Child("health_bar")) bar->SetActive(shown);
  statuses.ShowEffects(shown);
}

void Unit::SetColdLook(bool cold) {
  if (Skeleton* figure = spine->GetSkeleton()) figure->material = cold ? "cold" : "";
}

void Unit::SetAlpha(float alpha) {
  if (Skeleton* figure = spine->GetSkeleton()) figure->alpha = alpha;
}

}  // namespace Drevan
