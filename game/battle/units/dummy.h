#pragma once

#include "game/battle/units/contact/damage_box.h"
#include "game/battle/units/unit.h"

namespace Drevan {

class Attack;
class BodyCollider;
class HealthBarController;
class StatusBarController;

// A unit that can be hurt and dies.
class Dummy : public Unit {
 public:
  UnitSize mySize = UnitSize::Small;
  int level = 0;
  Engine::Ref<DamageBox> normalAttackBox;             // for its blows
  Engine::Ref<Engine::SceneObject> pointSpawnBullet;  // where its shots leave
  bool canChooseIsTarget = true;                      // whether searches may find it, and hits reach it

  bool IsAlive() const override { return IsOn() && health && health->CurrentValue() > 0; }
  bool CanControl() const { return IsAlive() && State().CanControl(); }

  virtual MoveType GetMoveType() const { return MoveType::Ground; }
  virtual float Hover() const { return 0; }  // how far above its place it is hit
  virtual float Girth() const { return 0; }  // how much sooner a blow reaches it than its middle

  // The one way in which anything hurts a unit. A dead one feels nothing.
  virtual void GetHurt(const DamageInfo& damageInfo);
  float TakeDamage(const DamageInfo& damageInfo) const;  // what is left of it after all defences
  void Suicide() { health->ClearHealth(); }              // nothing else happens

  Engine::Signal<const DamageInfo&> onGetHurt;
  Engine::Signal<Dummy&, Unit&> onDead;  // the dead and its killer; only in this life

  virtual void AttackMelee() {}
  virtual void AttackRange() {}
  virtual Attack* GetAttackMelee() { return nullptr; }
  void Strike();  // the moment of a blow, as its animation says
  Engine::Vec2 Muzzle() const { return pointSpawnBullet ? pointSpawnBullet->Position().Flat() : Place(); }

  // None when the template has none.
  HealthBarController* HealthBar() const { return healthBar; }
  StatusBarController* StatusBar() const { return statusBar; }
  BodyCollider* GetBodyCollider() const { return bodyCollider; }
  Engine::Vec2 BarAnchor() const override;
  float EffectScale() const override { return UnitSizeConstants::GetUnitSize(mySize); }

  void Flip(float positionX) override;

  void OnCreate() override;
  void OnDespawn() override;

 protected:
  // Takes the damage from its health; answers how much it was before shields.
  virtual float CalculateHealthPoint(const DamageInfo& damageInfo);
  void ShowEffectGetDamage(DamageType type);
  // To be called once the stats have their rows: health, bars and all that needs them.
  void BindHealth();

 private:
  HealthPoint* health = nullptr;
  HealthBarController* healthBar = nullptr;
  StatusBarController* statusBar = nullptr;
  BodyCollider* bodyCollider = nullptr;
};

}  // namespace Drevan
