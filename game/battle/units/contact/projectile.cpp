/*
 * Flies one pooled shot from its launch to its end. Launch rolls the damage and sets the velocity,
 * OnUpdate moves the shot, contacts hurt whom it touches, and End tells the callback and despawns
 * it. The phase steers all of this: contacts count only between Waiting and Over, and a lobbed
 * shot passes through Arriving and Arrived before it lands. Changes to the damage in `hit` belong
 * between enabling and Launch, because OnEnable resets it and Begin rolls from it.
 */
#include "game/battle/units/contact/projectile.h"

#include "engine/effects/effect.h"
#include "engine/object/pool.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/dummy.h"
#include "game/battle/units/figure.h"

namespace Drevan {

using namespace Engine;

BaseBullet* SpawnBullet(const TemplateLink& what, Vec2 place) {
  const Template* found = what.Find();
  return found ? Pool::Spawn(*found, place).Get<BaseBullet>() : nullptr;
}

void BaseBullet::OnCreate() {
  hitLink = EffectLink(hitEffect);
  landLink = EffectLink(landEffect);
}

void BaseBullet::OnEnable() {
  phase = Phase::Waiting;
  hit = {.isAoe = isAoe, .attackType = AttackType::Range, .showVfxNormalAtk = isNormalAttack};
  GlobalUpdateSystem::Join(*this);
}

void BaseBullet::OnDisable() {
  // A shot that is switched off in flight tells nobody, and what the callbacks hold isn't kept
  // along with the pooled object.
  onFlyFinish = nullptr;
  hit.onHit = nullptr;
  GlobalUpdateSystem::Leave(*this);
}

void BaseBullet::Launch(Unit& by, Dummy& at, float seconds, Finish finish) {
  const Vec2 place = flight == Flight::Lobbed ? at.GetFuturePosition(seconds) : at.Place();
  Begin(by, &at, place + Vec2{0, lift + at.Hover()}, seconds, std::move(finish));
}

void BaseBullet::Launch(Unit& by, Vec2 at, float seconds, Finish finish) {
  Begin(by, nullptr, at, seconds, std::move(finish));
}

void BaseBullet::Begin(Unit& by, Dummy* at, Vec2 place, float seconds, Finish finish) {
  static const Name allies = "ally_damage_box", enemies = "enemy_damage_box";
  shooter = by;
  target = at;
  aim = place;
  onFlyFinish = std::move(finish);

  damageInfo = hit.Roll(by);

  const Vec2 way = aim - Position().Flat();
  if (flight == Flight::Lobbed) {
    // One step at least, so that the division below never meets zero.
    left = std::max(seconds, Time::step);
    // The upward part makes up for the fall: in 1 s at gravity 9.8 it lifts by 4.9, just what
    // gravity takes, so the shot is at `aim` when the time is up.
    velocity = way / left + Vec2{0, gravity * left / 2};
  } else {
    left = lifeTime;
    velocity = way.Normalized() * speed;
  }
  Object().layer = by.unitType == UnitType::Enemy ? enemies : allies;
  Get<Collider>()->SetEnabled(true);
  if (flying) flying->SetActive(true);
  if (landed) landed->SetActive(false);
  phase = Phase::Flying;
}

void BaseBullet::MoveTo(Vec2 place) {
  const Vec2 way = place - Position().Flat();
  Object().SetPosition(place);
  if (turns && way != Vec2()) Object().SetRotation(std::atan2(way.y, way.x) / degree);
}

void BaseBullet::OnUpdate(float deltaTime) {
  if (phase != Phase::Flying) return;
  const float seconds = std::min(deltaTime, left);
  const Vec2 place = Position().Flat();
  if (flight == Flight::Homing) {
    const Dummy* at = Target();
    if (!at) return End(nullptr, 0);
    const Vec2 way = at->Place() + Vec2{0, lift + at->Hover()} - place;
    // Slowed near the target so as not to overshoot: 0.1 away with a frame of 0.02 s, it flies at
    // 5 instead of 10. The tiny minimum guards against a frame of no length.
    velocity = way.Normalized() * std::min(speed, way.Length() / std::max(seconds, 1e-6f));
  }
  left -= seconds;
  if (flight == Flight::Lobbed) {
    // The last move goes to the aim itself, so rounding along the way doesn't matter.
    MoveTo(left > 0 ? place + velocity * seconds - Vec2{0, gravity * seconds * seconds / 2} : aim);
    // Changed after the move, whose formula needs the velocity from the beginning of the frame.
    velocity.y -= gravity * seconds;
  } else {
    MoveTo(place + velocity * seconds);
  }
  if (left > 0) return;
  if (flight != Flight::Lobbed) return End(nullptr, 0);
  phase = Phase::Arriving;
}

// Whoever stands where it arrives still has one step in which to be hit.
void BaseBullet::OnPhysicsStep() {
  // Arrived is asked first; the other way round, both changes would fall into one step and leave
  // no time for contacts.
  if (phase == Phase::Arrived) return Land();
  if (phase == Phase::Arriving) phase = Phase::Arrived;
}

void BaseBullet::OnContactEnter(Collider&, Collider& other) {
  Dummy* victim = phase == Phase::Waiting || phase == Phase::Over ? nullptr : BodyCollider::Find(other);
  if (!victim) return;
  // A copy, so that what GetDamage changes for one victim doesn't carry over to the next.
  DamageInfo info = damageInfo;
  // Asked before the hit lands, since the target may not outlive it.
  const bool isTarget = victim == Target();
  if (GetDamage(*victim, info)) hit.Land(*victim, info);
  // The target stops the shot even if GetDamage spared it; others never do.
  if (isTarget && !pierces) End(victim, staysAfterHit);
}

bool BaseBullet::GetDamage(Dummy& victim, DamageInfo&) { return hit.isAoe || &victim == Target(); }

void BaseBullet::Land() {
  landLink.Show(Position().Flat());
  if (flying && landed) flying->SetActive(false), landed->SetActive(true);
  End(nullptr, staysAfterLanding);
}

void BaseBullet::End(Dummy* victim, float stays) {
  // Set first, so that contacts are ignored while the object stays visible.
  phase = Phase::Over;
  Get<Collider>()->SetEnabled(false);
  if (auto* trail = Get<Effect>()) trail->Stop();
  if (victim) hitLink.Show(victim->Place() + victim->Get<Figure>()->Offset() + Vec2{0, 0.2f + victim->Hover()});
  if (Finish told = std::exchange(onFlyFinish, nullptr)) told(victim);
  Pool::Despawn(Object(), stays);
}

}  // namespace Drevan
