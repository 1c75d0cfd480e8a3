/*
 * Gives a status to units on an area and exchanges it when they leave. Entering adds a status and
 * a record of it; leaving, or the end of the area, removes that status and may give a fresh one
 * for `duration`. Contacts do nothing until Init has set `make`, and disabling clears it again.
 */
#include "game/battle/units/contact/status_area.h"

#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

using namespace Engine;

void Dump::Init(const DataDump& dataDump, Unit& by, Make how) {
  data = dataDump;
  creator = by;
  make = how;
}

bool Dump::Affects(const Dummy& unit) const {
  const bool isEnemy = unit.unitType == UnitType::Enemy;
  const MoveType moves = unit.GetMoveType();
  for (EffectOnType whom : data.effectOnType) {
    // Order matters: with {GroundEnemy, None, All} a hero stops at None and never gets to All.
    if (whom == EffectOnType::None) return false;
    if (whom == EffectOnType::All || (whom == EffectOnType::Hero && !isEnemy)) return true;
    const MoveType wanted = whom == EffectOnType::GroundEnemy ? MoveType::Ground : MoveType::Fly;
    // Hero is ruled out here because the line above maps it to Fly, which would let flying enemies
    // in. An enemy that moves as All fits both kinds.
    if (whom != EffectOnType::Hero && isEnemy && (moves == wanted || moves == MoveType::All)) return true;
  }
  return false;
}

std::shared_ptr<StatusOverTime> Dump::Give(Dummy& unit, float lifeTime) const {
  StatusOverTimeConfig config{.creator = creator, .lifeTime = lifeTime, .intervalTime = data.interval};
  // A share of 0.05 on a unit with 200 health gives 10.
  config.baseValue = data.damage * (data.isShareOfHealth ? unit.Stats().Value(RPGStatType::Health) : 1);
  config.damageType = data.damageType;
  auto status = make(config);
  unit.StatusController().AddStatus(status);
  return status;
}

void Dump::OnContactEnter(Collider&, Collider& other) {
  Dummy* unit = make ? BodyCollider::Find(other) : nullptr;
  if (!unit || !Affects(*unit)) return;
  // A unit already recorded gets no second status from another contact.
  if (std::ranges::none_of(inside, [unit](const Inside& one) { return one.unit == unit; }))
    inside.push_back({*unit, Give(*unit, data.lifeTime)});
}

void Dump::Leave(const Inside& one) const {
  if (const auto status = one.status.lock()) status->Remove();
  Dummy* unit = one.unit.Get();
  if (unit && unit->IsAlive() && data.duration > 0) Give(*unit, data.duration);
}

void Dump::OnContactLeave(Collider&, Collider& other) {
  // BodyCollider::Find would give none for the dead or unchoosable, and their records would stay
  // behind.
  const auto* body = other.Get<BodyCollider>();
  const auto found =
      std::find_if(inside.begin(), inside.end(), [&](const Inside& one) { return body && one.unit == body->Owner(); });
  if (found == inside.end()) return;
  const Inside one = *found;
  // Off the list before Leave changes any status, so a call that comes back here finds no stale
  // record.
  inside.erase(found);
  Leave(one);
}

void Dump::ClearTarget() {
  for (const Inside& one : std::exchange(inside, {})) Leave(one);
}

void Dump::OnDisable() {
  // Has to come before `make` is cleared, as the last statuses are still made with it.
  ClearTarget();
  make = nullptr;
}

}  // namespace Drevan
