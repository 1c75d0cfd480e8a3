#pragma once

#include "game/battle/units/actions.h"
#include "game/battle/units/contact/ally_search.h"
#include "game/battle/units/dummy.h"
#include "game/battle/units/path_agent.h"

namespace Drevan {

// An ally that holds a place: it fights who comes near, goes back when nobody is left, and heals in peace. Heroes,
// soldiers and what they summon.
class Fighter : public Dummy {
 public:
  AllySearchTarget& SearchTarget() const { return *searchTarget; }
  PathAgentMove& Mover() const { return *move; }
  Dummy* CurrentTarget() const override;
  float Girth() const override { return 0.3f; }
  Attack* GetAttackMelee() override { return attackMelee.get(); }
  Attack* GetAttackRange() { return attackRange.get(); }

  Engine::Vec2 posDefault;  // the place that it holds

  // Goes there without looking at enemies.
  void GoTo(Engine::Vec2 place, ActionState as = ActionState::Move);
  virtual void MoveToPosDefault();
  void MoveToBlockTarget();
  void AttackMelee() override;
  void AttackRange() override;

  void GetHurt(const DamageInfo& damageInfo) override;
  void HandleOnStun() override { move->Stop(); }
  void HandleAfterStun() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void OnAttackTypeChange(AttackType type);
  void Move(Engine::Vec2 place, PathAgentMove::Callback arrived, ActionState as = ActionState::Move);
  // To be called by a death: nothing of this life goes on.
  void StopAll();

  // Health every second, as much as its stats say then, once it was left alone for a while.
  struct Regeneration {
    float delay = 0;
    void Start() {
      if (!isRunning) isRunning = true, left = delay;
    }
    void Stop() { isRunning = false; }
    void Advance(float deltaTime, const RPGStatCollection& stats);

   private:
    bool isRunning = false;
    float left = 0;
  };
  Regeneration regenHp;
  std::unique_ptr<Attack> attackMelee, attackRange;
  float slack = 0.5f;  // how far a target may step back before it is followed

 private:
  void Fight(Attack& attack, float deltaTime);

  AllySearchTarget* searchTarget = nullptr;
  PathAgentMove* move = nullptr;
  // Seconds until it goes back to its place, and until it may heal after a hit; 0: it won't.
  float returnIn = 0, regenIn = 0;
};

}  // namespace Drevan
