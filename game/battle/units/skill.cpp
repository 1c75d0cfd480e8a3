#include "game/battle/units/skill.h"

#include "engine/time/frame.h"
#include "game/battle/units/actions.h"
#include "game/battle/units/unit.h"

namespace Drevan {

using namespace Engine;

void Cooldown::Start(float seconds) {
  length = seconds;
  readyAt = Time::Now() + seconds;
}

float Cooldown::Left() const { return std::max(float(readyAt - Time::Now()), 0.f); }

void Skill::Update(float) {
  if (CooldownTime() > 0 && CanCastSkill()) CastSkill();
}

bool Skill::CanCastSkill() const {
  const Skeleton* skeleton = owner->Spine().GetSkeleton();
  return cooldown.IsReady() && owner->IsAlive() && owner->State().CanUseSkill() &&
         owner->StatusController().CanUseSkill() && skeleton && skeleton->speed > 0;
}

bool Skill::Play(std::function<void()> done) { return Act(*owner, motion, std::move(done)); }

bool Skill::IsPlaying() const { return owner->State().Current() == StateOf(motion); }

void SkillSet::Set(std::span<const Make> kinds) {
  skills.clear();
  for (Make make : kinds) {
    skills.push_back(make());
    skills.back()->owner = &owner;
  }
}

void SkillSet::Learn(std::size_t index, int level) {
  Skill& skill = *skills[index];
  skill.level = level;
  if (level <= 0) return;
  skill.LoadRow();
  skill.cooldown.Clear();
  skill.Init();
}

void SkillSet::Learn(std::span<const int> levels) {
  for (std::size_t i = 0; i < skills.size(); i++) Learn(i, i < levels.size() ? levels[i] : 0);
}

}  // namespace Drevan
