/*
 * Ties motions to unit states and paces attacks. Act looks up a motion's state, sets it and plays
 * the animation. Attack gathers time in Execute, lets the skills choose the next motion and starts
 * it when both the interval and the last animation are over, while TowerAttackRange only counts
 * time and calls its action.
 */
#include "game/battle/units/actions.h"

#include "game/battle/units/dummy.h"

namespace Drevan {

struct MotionRow {
  ActionState state;
  bool isSkill = false;
};
// Indexed by the value of Motion, so the rows have to stay in the order of that enum.
static constexpr MotionRow motionRows[std::size_t(Motion::count)] = {
    {ActionState::Idle},
    {ActionState::Move},
    {ActionState::Stun},
    {ActionState::Die},
    {ActionState::Reborn},
    {ActionState::AttackMelee},
    {ActionState::AttackRange},
    {ActionState::UseSkill, true},
    {ActionState::SkillPassive1},
    {ActionState::SkillPassive2, true},
    {ActionState::SkillPassive3, true},
    {ActionState::SkillPassive4, true},
    {ActionState::Appear},
    {ActionState::Turn},
    {ActionState::GetHurt},
};

ActionState StateOf(Motion motion) { return motionRows[std::size_t(motion)].state; }

bool Act(Unit& unit, Motion motion, std::function<void()> done) {
  const MotionRow& row = motionRows[std::size_t(motion)];
  if (row.isSkill && !unit.State().CanUseSkill()) return false;
  // The state is set before playing and stays set even when the unit has no such animation and Act
  // returns false.
  unit.State().Set(row.state);
  return unit.Spine().Play(motion, std::move(done)) != nullptr;
}

Attack::Attack(Dummy& owner, Motion motion, float range) : range(range), owner(owner), motion(motion) {}

Attack::~Attack() {
  // The completion callback holds this object's address, so the entry is given up before the
  // object goes.
  if (entry) owner.Spine().Forget(entry);
}

// Never shorter than the animation, which plays faster for the fast.
void Attack::SetTimeTriggerAttack(float attackSpeed) {
  // The speed starts at -1, which marks the first call; only then is a blow due at once, and later
  // changes of speed keep the time gathered.
  const bool isFirst = std::exchange(lastSpeed, attackSpeed) < 0;
  const float length = owner.Spine().LengthOf(motion) / std::max(attackSpeed, 1.f);
  // An animation of 1.2 seconds at speed 1.5 takes 0.8, longer than 1 / 1.5, so 0.8 counts; at
  // speed 0.5 the interval is 2 seconds. At speed 0 the animation's length alone decides.
  timeTriggerAttack = std::max(length, attackSpeed > 0 ? 1 / attackSpeed : 0);
  if (isFirst) ResetTime();
}

bool Attack::IsAttacking() const {
  return entry && entry->GetState() == Engine::TrackEntry::State::Playing && !entry->IsComplete();
}

void Attack::Execute(float deltaTime) {
  if (!owner.IsAlive() || owner.State().IsStatusCC()) return;
  const float speed = owner.Stats().Value(RPGStatType::AttackSpeed);
  if (speed != lastSpeed) SetTimeTriggerAttack(speed);
  totalTime += deltaTime;
  if (totalTime < timeTriggerAttack || IsAttacking()) return;
  Motion next = motion;
  // Each skill receives the motion that the one before it returned, so the last to change it wins.
  owner.Skills().Tell([&](Skill& one) { next = one.NextBlow(next); });
  entry = owner.Spine().Play(next, [this] { OnComplete(); });
  // The time is kept, so the blow is tried again in the next frame.
  if (!entry) return;
  totalTime = 0;
  onStart.Emit();
}

void Attack::OnComplete() {
  const ActionState state = owner.State().Current();
  if (!owner.IsAlive() || state == ActionState::Move || state == ActionState::Rally) return;
  // Idle fills the gap only if the interval outlasts the animation at its playing speed.
  const bool pauses = timeTriggerAttack > entry->length / entry->speed;
  if (pauses && owner.CanControl()) owner.Spine().Play(Motion::Idle);
  if (onComplete) onComplete();
}

void TowerAttackRange::Execute(float deltaTime) {
  totalTime += deltaTime;
  const float speed = owner.Stats().Value(RPGStatType::AttackSpeed);
  if (!isDue && (speed <= 0 || totalTime < 1 / speed)) return;
  isDue = false;
  // The interval is spent even if the action finds nobody to shoot at, and any time beyond it is
  // dropped.
  totalTime = 0;
  if (doAction) doAction();
}

}  // namespace Drevan
