#pragma once

#include "engine/contacts/collider.h"
#include "game/battle/units/damage.h"

namespace Drevan {

// An area that is only there for short windows, and meets everybody in it once in each. It has a collider beside it,
// whose layer says whom it looks for.
class ColliderTrigger : public Engine::Component {
 public:
  // The unit that it is a part of, or whom it was given.
  Unit* Owner() const { return above ? above : given.Get(); }
  void SetOwner(Unit& owner) { given = owner; }
  // Opens after a delay for so many game seconds, and for one physics step at least, in place of a window still to come
  // or to end.
  void Trigger(float time = 0, float delayTime = 0);

  std::function<void(Dummy& touched)> onTouch;  // of living units only

  void OnCreate() override;
  void OnEnable() override;
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;

 protected:
  virtual void OnTouch(Dummy& touched);

 private:
  Unit* above = nullptr;
  Engine::LifeRef<Unit> given;
  Engine::RoutineHandle window;
};
COMPONENT(ColliderTrigger)

// Whom a hit reaches, and what it does: a blow, a shot or a blast.
struct HitSpec {
  bool isAoe = false;              // everybody; else only the owner's target
  MoveType reach = MoveType::All;  // else only units that move in this way
  bool sparesFlyers = false;
  float damage = 0;                        // 0: what the owner's stats give, by chance
  bool isCritical = false;                 // of a given damage
  float rate = 1;                          // times that
  std::optional<DamageType> damageType{};  // else the owner's
  AttackType attackType = AttackType::Melee;
  DamageDetectType detectType = DamageDetectType::None;
  bool showVfxNormalAtk = true;
  std::function<void(Dummy& victim)> onHit{};  // right before the damage: what it leaves on the victim

  bool Reaches(const Dummy& victim, const Unit& owner) const;
  void Hit(Dummy& victim, Unit& owner) const { Land(victim, Roll(owner)); }

  // In two steps, for what is on its way for a while.
  DamageInfo Roll(Unit& owner) const;
  void Land(Dummy& victim, const DamageInfo& rolled) const;
};

// Hurts those who are in it.
class DamageBox : public ColliderTrigger {
 public:
  bool isAoe = false;  // what its template says; the rest is set by the owner
  HitSpec hit;

  void OnCreate() override;

 protected:
  void OnTouch(Dummy& touched) override;
};
COMPONENT(DamageBox, isAoe)

// Strikes all in a circle on the ground, in windows as those of a box. The owner's side decides whom it can hit.
struct AreaHit {
  float radius = 1;
  float time = 0, delayTime = 0;

  void Strike(Unit& owner, Engine::Vec2 place, HitSpec hit) const;
  // Only meets those of the owner's own side there, or of the other.
  void FindFriends(Unit& owner, Engine::Vec2 place, std::function<void(Dummy& found)> onTouch) const;
  void FindFoes(Unit& owner, Engine::Vec2 place, std::function<void(Dummy& found)> onTouch) const;

 private:
  template <class Box>
  Box& Open(Unit& owner, Engine::Vec2 place, Engine::Name layer) const;
};

}  // namespace Drevan
