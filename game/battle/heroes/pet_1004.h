#pragma once

#include "game/battle/units/bars.h"
#include "game/battle/units/hero_base.h"

namespace Drevan {

// Rides on the creature and does what it does; he only looks as if he fought. When it runs away he stays where he fell.
class Human1004 final : public Engine::Component {
 public:
  static constexpr Engine::Vec2 seat{0.02f, 1.05f};  // on the creature

  void Follow(Motion motion);  // that the creature begins
  void FallOff();
  void GetUp();

  Engine::Skeleton& Figure() const { return *Get<Engine::Skeleton>(); }
  void OnEnable() override;

 private:
  void Play(Engine::Name animation);  // and then he sits
  bool throwsOverhead = false;
  Engine::LifeRef<Engine::SceneObject> rests;
};
COMPONENT(Human1004)

// The hero is the creature: it turns round before it does anything behind it, saves up the harm that it does for its
// next jar of jam, runs off the map when it is beaten, and comes back from the other side.
class Pet1004 final : public HeroBase {
 public:
  Engine::Ref<Human1004> human;
  Engine::Ref<FillBar> poolBar;
  Engine::Ref<Engine::SceneObject> fullPool;  // shown as long as it is full

  PoolDamage& Pool() const { return *Stats().GetPoolDamage(); }
  bool IsTurning() const { return turning != 0; }

  void Flip(float positionX) override;
  void Mirror();  // the middle of its turn
  void ActiveSkillToTarget(Engine::Vec2 target, std::function<void()> cast) override;
  void CancelActiveSkill() override;
  void HandleOnStun() override;
  void OnDamageDealt(Dummy& victim, const DamageInfo& hit, float damage) override;
  void Remove() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate(float deltaTime) override;

 protected:
  std::unique_ptr<UnitSpine> MakeSpine() override;
  Engine::Routine GetUp() override;

 private:
  void EndTurn();
  void ShowPool();
  void Rest(float deltaTime);
  Engine::Routine RunOff();
  Engine::Routine CastAfterTurn(Engine::Vec2 target, std::function<void()> cast);

  int turning = 0;           // to which side: -1 or 1; 0: it doesn't
  int wanted = 0;            // the side that it was told to face last
  std::optional<float> aim;  // where it is about to throw: until then no foe makes it look elsewhere
  Engine::RoutineHandle throwing;
  double turnEnds = 0;
  ModifierId halt = 0;
  float restTime = 0;
};
COMPONENT_OF(Pet1004, HeroBase, human, poolBar, fullPool)

}  // namespace Drevan
