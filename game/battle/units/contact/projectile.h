#pragma once

#include "game/battle/units/contact/damage_box.h"
#include "game/battle/units/effects.h"
#include "game/core/update/global_update_system.h"

namespace Drevan {

// In an arc, so that it arrives in time; as far as its life lasts; behind its target.
NAMED_ENUM(Flight, Lobbed, Straight, Homing)

// Carries one hit from a shooter to a target. How it flies and what is seen of it stands in its template; the hit is
// rolled when it is shot, and lands even when the shooter is gone by then.
class BaseBullet : public Engine::Component, public IUpdateSystem {
 public:
  Flight flight = Flight::Lobbed;
  float speed = 10, lifeTime = 3;                   // of those that aren't lobbed
  float gravity = 9.8f, lift = 0;                   // of the lobbed: how high above a target's feet it arrives
  bool turns = true;                                // into its direction
  bool isAoe = false;                               // hits everybody that it touches
  bool pierces = false;                             // flies on through its target
  bool isNormalAttack = true;                       // the victim shows that it was hit
  std::string hitEffect, landEffect;                // "Tower/2001_archer_impact"
  float staysAfterHit = 0, staysAfterLanding = 0;   // seconds
  Engine::Ref<Engine::SceneObject> flying, landed;  // what is seen of it before and after

  HitSpec hit;  // what it does; each shot begins with what its template says

  using Finish = std::function<void(Dummy* hit)>;  // none: it landed

  // At a target, where it will be; or at a place on the ground. `seconds` only matters to the lobbed.
  void Launch(Unit& shooter, Dummy& target, float seconds = 0.5f, Finish onFlyFinish = nullptr);
  void Launch(Unit& shooter, Engine::Vec2 aim, float seconds = 0.5f, Finish onFlyFinish = nullptr);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate(float deltaTime) override;
  void OnPhysicsStep() override;
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;

 protected:
  Unit* Shooter() const { return shooter.Get(); }
  Dummy* Target() const { return target.Get(); }
  // Whether the victim is hurt, and by how much.
  virtual bool GetDamage(Dummy& victim, DamageInfo& info);
  virtual void Land();
  void End(Dummy* victim, float stays);

 private:
  void Begin(Unit& shooter, Dummy* target, Engine::Vec2 aim, float seconds, Finish onFlyFinish);
  void MoveTo(Engine::Vec2 place);

  DamageInfo damageInfo;
  Engine::LifeRef<Unit> shooter;
  Engine::LifeRef<Dummy> target;
  Finish onFlyFinish;
  Engine::Vec2 velocity, aim;
  float left = 0;  // seconds of flight
  enum class Phase { Waiting, Flying, Arriving, Arrived, Over } phase = Phase::Waiting;
  EffectLink hitLink, landLink;
};
COMPONENT(BaseBullet, flight, speed, lifeTime, gravity, lift, turns, isAoe, pierces, isNormalAttack, hitEffect,
          landEffect, staysAfterHit, staysAfterLanding, flying, landed)

// A fresh one from the pool. None when the app package lacks it.
BaseBullet* SpawnBullet(const Engine::TemplateLink& what, Engine::Vec2 place);

}  // namespace Drevan
