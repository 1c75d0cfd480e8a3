#pragma once

#include "game/battle/units/enemy_base.h"

namespace Drevan {

// What makes an enemy the mirror of a boss: it has a part of his strength and the health that he has now, and is gone
// after some seconds. Whatever happens to it, the boss only sees that it is there no more.
class Mirror final : public SkillEnemy {
 public:
  struct Terms {
    float seconds;  // of its life, once it has appeared
    float ratio;    // of the boss's damage and defences
    int lifePoint;  // what it costs when it gets through
  };
  // Comes out of the pool at a place, and then walks on along the line. None when that fails.
  static EnemyBase* Bring(int id, const EnemyBase& boss, const Terms& terms, const PathLine& line,
                          PathLine::Points route, Engine::Vec2 place);
  // Its time is over. Nobody is paid for it.
  void Vanish(bool withEffect);

 private:
  void Init() override {
    motion = Motion::Appear;
    endsAt = -1;
  }
  void Update(float deltaTime) override;
  void OnDead() override;

  double endsAt = -1;
  bool isShattering = true;
};

// Enemies whom a boss has at his side. Those who are gone don't count.
class Company {
 public:
  void Add(EnemyBase* one) {
    if (one) all.push_back(*one);
  }
  int Count();
  void Dismiss();  // all leave with him

 private:
  std::vector<Engine::LifeRef<EnemyBase>> all;
};

}  // namespace Drevan
