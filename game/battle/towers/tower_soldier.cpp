/*
 * Animates the soldier on a tower and turns moments of its animations into the tower's shots and
 * skills. The tower starts AttackTarget or Cast, the skeleton's events call back into the tower,
 * and Idle closes the motion. Init has to come first, since the other methods reach through the
 * tower it stores.
 */
#include "game/battle/towers/tower_soldier.h"

#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/base/text_format.h"

namespace Drevan {

void SoldierBase::OnCreate() {
  Dummy::OnCreate();
  unitType = UnitType::Hero;
  static const SpineKind usual{.events = {{"attack_range", Motion::AttackRange, &Does<&SoldierBase::SpawnBullet>},
                                          {"skill_1", Motion::SkillPassive1, &Does<&SoldierBase::SpawnSkill1>},
                                          {"skill_1.1", Motion::SkillPassive1, &Does<&SoldierBase::SpawnSkill1>},
                                          {"skill_2", Motion::SkillPassive2, &Does<&SoldierBase::SpawnSkill2>}}};
  Spine().Use(usual);
}

void SoldierBase::Init(ShooterTower& owner) {
  // The tower is null only before the first Init, so a repeated one renews id and stats but leaves
  // the skeleton alone.
  if (!tower) Spine().Use(owner.Kind().spine);
  tower = &owner;
  useSkill = false;
  SetId(owner.Id());
  damageType = owner.damageType;
  SetStats(owner.Stats());
}

void SoldierBase::SetSkin(int levelTower) { Spine().SetSkinSpine(Format(tower->Kind().skin, levelTower)); }

Dummy* SoldierBase::CurrentTarget() const { return tower->Target(); }

void SoldierBase::AttackTarget(const Unit& target) {
  Flip(target.Place().x);
  Act(*this, Motion::AttackRange, [this] { Idle(); });
}

void SoldierBase::Cast(BranchType branch, std::function<void()> done) {
  if (const Dummy* target = CurrentTarget()) Flip(target->Place().x);
  const auto end = [this, done = std::move(done)] {
    Idle();
    if (done) done();
  };
  // Act refuses when the state forbids the skill or there is no animation; end then runs directly,
  // so that the caller isn't left waiting. Act gets a copy, which keeps end usable here.
  if (!Act(*this, branch == BranchType::Skill1 ? Motion::SkillPassive1 : Motion::SkillPassive2, end)) end();
}

void SoldierBase::Idle() {
  useSkill = false;
  State().Set(ActionState::None);
}

void SoldierBase::OnUpdate(float) {
  // Act moves the state on to Idle, so the animation is started once and not in every frame.
  if (State().Current() == ActionState::None) Act(*this, Motion::Idle);
}

void SoldierBase::SpawnBullet() { tower->Shoot(*this); }
void SoldierBase::SpawnSkill1() { tower->GetSkill(BranchType::Skill1)->OnMoment("skill_1"); }
void SoldierBase::SpawnSkill2() { tower->GetSkill(BranchType::Skill2)->OnMoment("skill_2"); }

}  // namespace Drevan
