/*
 * Gives a status to units while they stand in a circle and takes it back when they leave or the
 * circle is switched off. Open takes a circle from the pool and sets its rule; contacts then keep
 * the list of units inside, and each physics step matches their statuses to the rule's condition,
 * if it has one.
 */
#include "game/battle/units/contact/aura.h"

#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

using namespace Engine;

Aura& Aura::Open(UnitType whom, float radius, Rule rule, Vec2 place, SceneObject* parent) {
  static const Name allies = "find_allies", enemies = "ally_damage_box";
  static const Template& circle = []() -> const Template& {
    auto& made = *new Template("aura");
    made.Pattern().Add<CircleCollider>();
    made.Pattern().Add<Aura>();
    return made;
  }();
  SceneObject& made = Pool::Spawn(circle, place, 0, parent);
  auto& collider = *made.Get<CircleCollider>();
  // Off until layer, radius and rule are set: a contact that came before the rule would be ignored
  // and its unit never listed.
  collider.SetEnabled(false);
  made.layer = whom == UnitType::Enemy ? enemies : allies;
  collider.radius = radius;
  Aura& aura = *made.Get<Aura>();
  aura.rule = std::move(rule);
  collider.SetEnabled(true);
  return aura;
}

void Aura::Give(Inside& one) const {
  Dummy& unit = *one.unit;
  if (std::shared_ptr<StatusOverTime> status = rule.give(unit)) {
    unit.StatusController().AddStatus(status);
    // Held weakly, because the status may end by itself; an expired one counts as not had.
    one.status = status;
  }
}

void Aura::TakeBack(const Inside& one) {
  if (const auto status = one.status.lock()) status->Remove();
}

void Aura::OnPhysicsStep() {
  // Without a condition the status is given once, on entering, and not renewed.
  if (!rule.suits) return;
  for (Inside& one : inside) {
    const auto status = one.status.lock();
    const bool has = status && status->IsExecuting();
    // Only a mismatch needs action. A status that ran out while its unit still suits is therefore
    // given again in the next step.
    if (!one.unit || !one.unit->IsAlive() || rule.suits(*one.unit) == has) continue;
    if (has)
      status->Remove();
    else
      Give(one);
  }
}

void Aura::OnContactEnter(Collider&, Collider& other) {
  Dummy* unit = rule.give ? BodyCollider::Find(other) : nullptr;
  // A unit that touches with several colliders is listed once and gets one status.
  if (!unit || std::ranges::any_of(inside, [unit](const Inside& one) { return one.unit == unit; })) return;
  inside.push_back({*unit, {}});
  if (!rule.suits || rule.suits(*unit)) Give(inside.back());
}

void Aura::OnContactLeave(Collider&, Collider& other) {
  const auto* body = other.Get<BodyCollider>();
  const auto found = std::ranges::find_if(inside, [&](const Inside& one) { return body && one.unit == body->Owner(); });
  if (found == inside.end()) return;
  // Copied, since erasing ends the element that found points to.
  const Inside one = *found;
  inside.erase(found);
  TakeBack(one);
}

void Aura::OnDisable() {
  for (const Inside& one : std::exchange(inside, {})) TakeBack(one);
  // Without a rule a pooled circle ignores contacts until Open gives it a new one.
  rule = {};
}

}  // namespace Drevan
