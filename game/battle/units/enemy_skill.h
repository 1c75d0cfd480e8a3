#pragma once

#include "game/battle/units/skill.h"
#include "game/data/skill_rows.h"

namespace Drevan {

class EnemyBase;

// What a kind of enemy can do. Its row is that of the enemy's level.
class SkillEnemy : public Skill {
 public:
  // Whether more comes after its fall. Then the skill itself calls EndDeath, once that is over.
  virtual bool EndsDeath() const { return false; }
  virtual void OnDieAnimationEnd() {}  // of such a one

 protected:
  EnemyBase& Enemy() const;
  void EndDeath(float delay = 0);  // it is out of play, and goes back to the pool
  template <class Row>
  const Row& FindRow() const {
    return SkillRow<Row>(Table(), Level());
  }

 private:
  const EnemyData& Table() const;
};

template <class Row>
using EnemySkill = RowSkill<SkillEnemy, Row>;

}  // namespace Drevan
