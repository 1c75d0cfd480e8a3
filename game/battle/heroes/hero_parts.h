#pragma once

#include "game/battle/units/effects.h"
#include "game/battle/units/hero_base.h"
#include "game/data/rows.h"

// What the heroes' own files share.
namespace Drevan {

// A skill with a row for each of its levels.
template <class Hero, class Row>
class RowSkill : public UnitSkill {
 public:
  RowSkill(Hero& hero, const std::vector<Row>& rows) : UnitSkill(hero), hero(hero), rows(rows) {}

  bool IsLearned() const { return Level() > 0; }
  const Row& SkillData() const { return RowUpToLevel(rows, Level()); }

 protected:
  Hero& hero;

 private:
  const std::vector<Row>& rows;
};

// One of the hero's own, in the colours of his outfit: "skill_active_impact".
EffectLink EffectOf(const HeroBase& hero, std::string_view name);

}  // namespace Drevan
