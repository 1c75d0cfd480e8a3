/*
 * Opens colliders for short windows and turns what they touch into hits. A ColliderTrigger hands
 * the units it meets to OnTouch, where a DamageBox asks its HitSpec whether they are reached, then
 * rolls and lands the damage. AreaHit spawns such a box with a circle from the pool, gives it
 * layer, owner and window, and lets it despawn afterwards.
 */
#include "game/battle/units/contact/damage_box.h"

#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

using namespace Engine;

void ColliderTrigger::OnCreate() { above = Object().GetInParents<Unit>(); }

// Closed at each enabling, so that touching waits for a Trigger.
void ColliderTrigger::OnEnable() { Get<Collider>()->SetEnabled(false); }

static Routine Open(Ref<Collider> collider, float time, float delayTime) {
  if (delayTime > 0) co_await Wait(delayTime);
  Routine window = OpenFor(collider, time);
  co_await window;
}

void ColliderTrigger::Trigger(float time, float delayTime) {
  // Stopped first, or the end of the old window could cut the new one short.
  window.Stop();
  window = Run(Open(Get<Collider>(), time, delayTime), Scope::Active);
}

void ColliderTrigger::OnContactEnter(Collider&, Collider& other) {
  if (Dummy* touched = BodyCollider::Find(other)) OnTouch(*touched);
}

void ColliderTrigger::OnTouch(Dummy& touched) {
  if (onTouch) onTouch(touched);
}

bool HitSpec::Reaches(const Dummy& victim, const Unit& owner) const {
  // Without a current target, a hit that isn't aoe reaches nobody.
  if (!isAoe && owner.CurrentTarget() != &victim) return false;
  // Compared exactly: a victim whose own type is All is reached only when `reach` is All too.
  if (reach != MoveType::All && victim.GetMoveType() != reach) return false;
  return !sparesFlyers || victim.GetMoveType() != MoveType::Fly;
}

DamageInfo HitSpec::Roll(Unit& owner) const {
  DamageInfo info(owner, damage);
  info.isCritical = isCritical;
  // A given damage of 10 at rate 1.5 makes 15. At 0 or less, value and critical both come from the
  // owner's stats, and the rate still applies.
  if (damage <= 0) {
    const GetDamageCalculation rolled = GetDamageCalculation::Calculate(owner);
    info.value = rolled.value;
    info.isCritical = rolled.isCritical;
  }
  info.value *= rate;
  if (damageType) info.damageType = *damageType;
  info.attackType = attackType;
  info.damageDetectType = detectType;
  info.showVfxNormalAtk = showVfxNormalAtk;
  return info;
}

void HitSpec::Land(Dummy& victim, const DamageInfo& rolled) const {
  if (onHit) onHit(victim);
  // The creator may be gone by now; then no skills are told, but the damage still lands.
  Unit* creator = rolled.creator.Get();
  if (creator && detectType == DamageDetectType::NormalAttack)
    creator->Skills().Tell([&](Skill& one) { one.OnHit(victim); });
  victim.GetHurt(rolled);
}

void DamageBox::OnCreate() {
  ColliderTrigger::OnCreate();
  // Only a start value: assigning a whole HitSpec later, as Strike does, replaces it.
  hit.isAoe = isAoe;
}

void DamageBox::OnTouch(Dummy& touched) {
  Unit* owner = Owner();
  if (owner && hit.Reaches(touched, *owner)) hit.Hit(touched, *owner);
}

// The circle of an AreaHit.
template <class Box>
static const Template& Area() {
  // Made once for each kind of box and never freed, since the pool spawns from it again and again.
  static const Template& area = []() -> const Template& {
    auto& made = *new Template("area_hit");
    made.Pattern().Add<CircleCollider>().SetEnabled(false);
    made.Pattern().Add<Box>();
    return made;
  }();
  return area;
}

template <class Box>
Box& AreaHit::Open(Unit& owner, Vec2 place, Name layer) const {
  SceneObject& made = Pool::Spawn(Area<Box>(), place);
  made.layer = layer;
  made.Get<CircleCollider>()->radius = radius;
  Box& box = *made.Get<Box>();
  box.SetOwner(owner);
  box.Trigger(time, delayTime);
  // Two steps more than delay and window, so the box isn't gone before its contacts are told. With
  // a delay of 1, a time of 0 and a step of 0.02 it goes after 1.06 s.
  Pool::Despawn(made, delayTime + std::max(time, Time::step) + 2 * Time::step);
  return box;
}

static Name BoxAgainst(const Unit& owner) {
  static const Name allies = "ally_damage_box", enemies = "enemy_damage_box";
  return owner.unitType == UnitType::Enemy ? enemies : allies;
}

void AreaHit::Strike(Unit& owner, Vec2 place, HitSpec hit) const {
  if (delayTime > 0 && hit.isAoe) {  // it strikes also when its owner has left by then
    const DamageInfo rolled = hit.Roll(owner);
    return FindFoes(owner, place, [hit = std::move(hit), rolled](Dummy& victim) {
      // The victim stands in for the owner, who may be gone: with isAoe set, Reaches never looks
      // at the owner.
      if (hit.Reaches(victim, victim)) hit.Land(victim, rolled);
    });
  }
  // Here the box rolls anew for each victim at the touch, and does nothing if the owner is gone by
  // then.
  Open<DamageBox>(owner, place, BoxAgainst(owner)).hit = std::move(hit);
}

void AreaHit::FindFoes(Unit& owner, Vec2 place, std::function<void(Dummy&)> onTouch) const {
  Open<ColliderTrigger>(owner, place, BoxAgainst(owner)).onTouch = std::move(onTouch);
}

void AreaHit::FindFriends(Unit& owner, Vec2 place, std::function<void(Dummy&)> onTouch) const {
  static const Name allies = "find_allies", enemies = "find_enemies";
  Open<ColliderTrigger>(owner, place, owner.unitType == UnitType::Enemy ? enemies : allies).onTouch =
      std::move(onTouch);
}

}  // namespace Drevan
