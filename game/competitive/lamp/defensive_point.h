#pragma once

#include "game/battle/flow/tap_target.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

struct DefensivePointData;
struct DefensivePoint8005Passive;
class EnemyBase;
class HeroBase;

// The lamp that a defence is about. It never strikes; it holds whoever comes near, and the battle ends with it.
class DefensivePointBase : public Dummy {
 public:
  float Girth() const override;  // a blow reaches its foot

  void GetHurt(const DamageInfo& damageInfo) override;
  void Remove() override;
  void OnUpdate(float /*deltaTime*/) override {}

  void OnCreate() override;
  void OnStart() override;

 protected:
  const DefensivePointData& Data() const { return *data; }
  // Each further quarter of its health that is gone is seen once, one with each hit.
  bool ShowHurt();

 private:
  const DefensivePointData* data = nullptr;
  int getHurtCount = 1;
};

class DefensivePoint8001 final : public DefensivePointBase {};
COMPONENT(DefensivePoint8001, mySize, immutable)

// It mends itself.
class DefensivePoint8004 final : public DefensivePointBase {
 public:
  void OnUpdate(float deltaTime) override;

 private:
  float healsIn = 3;
};
COMPONENT(DefensivePoint8004, mySize, immutable)

// Heroes charge it by their hits; then lightning jumps from enemy to enemy.
class DefensivePoint8005 final : public DefensivePointBase {
 public:
  void GetHurt(const DamageInfo& damageInfo) override;
  void OnUpdate(float deltaTime) override;

  void OnEnable() override;
  void OnDisable() override;

 private:
  struct LightingBolt8005 {
    Engine::Ref<HeroBase> hero;
    int takeDamageCount = 0;             // hits since the last discharge
    Engine::LifeRef<EnemyBase> watched;  // whom he turned to last
  };
  void Initialize();
  void OnEnemyHurt(const DamageInfo& hit);
  Engine::Routine Discharge(Engine::LifeRef<EnemyBase> from);
  void Strike(const EnemyBase& enemy, float damage);
  const DefensivePoint8005Passive& PassiveData() const;

  std::vector<LightingBolt8005> bolts;
};
COMPONENT(DefensivePoint8005, mySize, immutable)

// The lamp's foot: who can't be held runs into it, hurts the lamp and is gone.
class DefensiveEndPoint final : public Engine::Component {
 public:
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;
};
COMPONENT(DefensiveEndPoint)

// Where the lamp can be tapped. There is a kitchen at its foot.
class DefensivePointTouch final : public Engine::Component, public TapTarget {
 public:
  bool OnTapped(CameraController& camera) override;
};
COMPONENT(DefensivePointTouch)

}  // namespace Drevan
