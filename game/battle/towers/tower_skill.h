#pragma once

#include "game/battle/units/skill.h"
#include "game/data/skill_rows.h"
#include "game/data/towers.h"

namespace Drevan {

class Building;

enum class SkillType {
  Passive,       // takes effect when it is raised, in Init
  ActiveTarget,  // the tower casts it in place of a shot
};

// One of a tower's two branches. It is ready as soon as it is raised, also when it was just used.
class BaseTowerSkill : public Skill {
 public:
  BranchType branchType = BranchType::Skill1;
  int MaxLevel = 0;

  SkillType Type() const { return CooldownTime() > 0 ? SkillType::ActiveTarget : SkillType::Passive; }
  bool IsReady() const { return Level() > 0 && Type() == SkillType::ActiveTarget && cooldown.IsReady(); }
  bool CheckMaxLevelSkill() const { return Level() >= MaxLevel; }
  void Update(float) override {}  // the tower casts it

 protected:
  template <class Row>
  const Row& FindRow() const {
    return RowOfLevel(RowsIn<Row>(Table()), Level());
  }

 private:
  const TowerData& Table() const;
};

// The same, with its tower's own class.
template <class Tower>
class SkillOfTower : public BaseTowerSkill {
 protected:
  Tower& Owner() const { return static_cast<Tower&>(Skill::Owner()); }
};

template <class Tower, class Row>
using TowerSkill = RowSkill<SkillOfTower<Tower>, Row>;

}  // namespace Drevan
