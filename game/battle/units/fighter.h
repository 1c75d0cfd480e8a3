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

  // An order, of which the last one counts: it goes there without looking at enemies and holds that place from then on.
  // Whatever keeps it is waited for, be it in the middle of the way. Nothing but its death makes it forget.
  void GoTo(Engine::Vec2 place, ActionState as = ActionState::Move);
  void Hold(Engine::Vec2 place);  // it gets there by itself, and forgets where it was sent
  bool HasOrder() const { return errand.has_value(); }
  Engine::Vec2 Goal() const { return errand ? errand->place : posDefault; }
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
  bool CanSetOut() const;  // at once, whatever it does
  void FollowOrder();      // on, after whatever kept it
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
  struct Errand {
    Engine::Vec2 place;
    ActionState as;
    bool isUnderWay = false;
  };

  bool IsCasting() const;
  void SetOut();
  bool Move(Engine::Vec2 place, ActionState as = ActionState::Move);
  void EndWay(bool isThere);
  void Fight(Attack& attack, float deltaTime);

  std::optional<Errand> errand;  // until it is there
  AllySearchTarget* searchTarget = nullptr;
  PathAgentMove* move = nullptr;
  // Seconds until it goes back to its place, and until it may heal after a hit; 0: it won't.
  float returnIn = 0, regenIn = 0;
};

}  // namespace Drevan
