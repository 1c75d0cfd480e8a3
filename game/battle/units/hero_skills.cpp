#include "game/battle/units/hero_skills.h"

namespace Drevan {

void HeroSkillController::InitSkill(const std::array<int, 4>& levels) {
  const auto init = [&](UnitSkill& skill, std::size_t place) {
    skill.level = place < levels.size() ? levels[place] : 0;
    skill.Init();
  };
  if (skillActive) init(*skillActive, 0);
  for (std::size_t i = 0; i < skillPassives.size(); i++) init(*skillPassives[i], i + 1);
}

void HeroSkillController::RunActiveSkill() {
  if (skillActive) skillActive->Execute();
}

void HeroSkillController::RunPassiveSkill() {
  for (const auto& skill : skillPassives) skill->Execute();
}

void HeroSkillController::StopAllSkill() {
  if (skillActive) skillActive->Remove();
  for (const auto& skill : skillPassives) skill->Remove();
}

}  // namespace Drevan
