#include "game/battle/towers/tower_soldier.h"

#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/base/text_format.h"

namespace Drevan {

void TowerSoldier::OnCreate() {
  Dummy::OnCreate();
  unitType = UnitType::Hero;
  static const SpineKind usual{.events = {{"attack_range", Motion::AttackRange, &Does<&TowerSoldier::SpawnBullet>},
                                          {"skill_1", Motion::SkillPassive1, &Does<&TowerSoldier::SpawnSkill1>},
                                          {"skill_1.1", Motion::SkillPassive1, &Does<&TowerSoldier::SpawnSkill1>},
                                          {"skill_2", Motion::SkillPassive2, &Does<&TowerSoldier::SpawnSkill2>}}};
  Spine().Use(usual);
}

void TowerSoldier::Init(ShooterTower& owner) {
  if (!tower) Spine().Use(owner.Kind().spine);
  tower = &owner;
  useSkill = false;
  SetId(owner.Id());
  damageType = owner.damageType;
  SetStats(owner.Stats());
}

void TowerSoldier::SetSkin(int levelTower) { Spine().SetSkinSpine(Format(tower->Kind().skin, levelTower)); }

Dummy* TowerSoldier::CurrentTarget() const { return tower->Target(); }

void TowerSoldier::AttackTarget(const Unit& target) {
  Flip(target.Place().x);
  Act(*this, Motion::AttackRange, [this] { Idle(); });
}

void TowerSoldier::Cast(BranchType branch, std::function<void()> done) {
  if (const Dummy* target = CurrentTarget()) Flip(target->Place().x);
  const auto end = [this, done = std::move(done)] {
    Idle();
    if (done) done();
  };
  if (!Act(*this, branch == BranchType::Skill1 ? Motion::SkillPassive1 : Motion::SkillPassive2, end)) end();
}

void TowerSoldier::Idle() {
  useSkill = false;
  State().Set(ActionState::None);
}

void TowerSoldier::OnUpdate(float) {
  if (State().Current() == ActionState::None) Act(*this, Motion::Idle);
}

void TowerSoldier::SpawnBullet() { tower->Shoot(*this); }
void TowerSoldier::SpawnSkill1() { tower->GetSkill(BranchType::Skill1)->OnMoment("skill_1"); }
void TowerSoldier::SpawnSkill2() { tower->GetSkill(BranchType::Skill2)->OnMoment("skill_2"); }

}  // namespace Drevan
