#pragma once

#include "game/battle/flow/wave_boss.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/ports/battle.h"
#include "game/data/bosses.h"

namespace Drevan {

// What holds in one phase of a boss.
struct BossPhase {
  // Where he is out of reach, he can't be hit, held up or touched by any status, and stays where he is.
  bool isInReach = true;
  std::vector<int> skills{};                // those of his kind that he knows now, by their numbers
  std::vector<SpineKind::Names> motions{};  // how he looks now
};

// A boss who fights in phases, which begin with a wave or when he is badly hurt. On the way from one to the next
// nothing gets hold of him, and he does nothing else. One who comes on a map that isn't his own has nothing to wait for
// there: he begins with the first phase in which he is in reach.
class Boss : public EnemyBase, public WaveBoss {
 public:
  int Phase() const { return phase; }  // from 0
  bool IsInFirstPhase() const override { return phase == 0; }
  bool IsChanging() const { return isChanging; }
  bool IsAtHome() const;                // on the map that he ends
  std::vector<Dummy*> InSight() const;  // living allies within the reach of his shots

  // Plays an animation once, and answers how long that takes.
  float Show(Engine::Name animation);
  void Resume();  // he is back from somewhere, in the phase in which he was

  void GetHurt(const DamageInfo& hit) override;
  void OnBlockedBy(Dummy& blocker) override;
  void OnUpdate(float deltaTime) override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  using Phases = std::span<const BossPhase>;
  virtual Phases GetPhases() const = 0;
  virtual void OnPhase() {}  // one has begun, or goes on

  void InitAction() override;
  void SetColliders(bool on) override;

  void Enter(int next);
  // Of his map, from where he stands. Elsewhere, and when there is no such line, he walks the one that he has.
  void WalkLine(int number);
  // A phase begins with its wave, or with the last one, so that every battle can end.
  static bool IsTime(int wave, int trigger);
  void WalkTo(Engine::Vec2 place);

  // The way to another phase, for as long as it lives.
  class Change {
   public:
    explicit Change(Boss& boss);
    ~Change() { boss.isChanging = false; }
    Change(const Change&) = delete;
    Change& operator=(const Change&) = delete;

   private:
    Boss& boss;
  };

  virtual int HomeOf() const { return Id(); }  // the boss of the map that he belongs to
  // What stands on the map in his place.
  Engine::SceneObject* StandIn() const;

 private:
  void SetInReach(bool inReach);

  int phase = 0;
  bool isInReach = false, isChanging = false;
};

// A skill of a boss. It waits until its time has come, and until he is done with another one.
template <class Row>
class BossSkill : public EnemySkill<Row> {
 protected:
  using Base = BossSkill;
  using EnemySkill<Row>::Enemy, EnemySkill<Row>::Data;
  Boss& Self() const { return static_cast<Boss&>(Enemy()); }
  // After a wait: whether he still may do what it was for.
  bool IsOn() const { return this->Level() > 0 && Self().IsAlive() && !Self().IsChanging() && this->IsPlaying(); }

  void Init() override { this->StartCooldown(); }
  // Nobody strikes before the battle has begun, and every wait counts from then on.
  void Update(float deltaTime) override {
    if (!Port<BattleControl>::Get().HasBegun()) return this->StartCooldown();
    EnemySkill<Row>::Update(deltaTime);
  }
  bool CanCastSkill() const override { return EnemySkill<Row>::CanCastSkill() && !Enemy().IsCasting(); }
  // He does nothing else meanwhile, and then fights on.
  bool Cast() {
    this->StartCooldown();
    return this->Play([this] { Enemy().GoOn(); });
  }
};

// All allies who are on the map and can be hurt.
std::vector<Dummy*> AlliesOnMap();
// So many of them, in their order. Soldiers of one tower count as one.
std::vector<Dummy*> ChooseTargets(const std::vector<Dummy*>& allies, int number);

}  // namespace Drevan
