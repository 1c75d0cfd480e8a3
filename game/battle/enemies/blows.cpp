#include "game/battle/enemies/skills.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"

namespace Drevan {

namespace {

// A blow leaves a status on whom it hits; a new one takes the place of the last.
class LeavesStatus final : public SkillEnemy {
 public:
  using Make = std::shared_ptr<StatusOverTime> (*)(EnemyBase& enemy);
  explicit LeavesStatus(Make make, bool evenWhenSilenced = false) : make(make), evenWhenSilenced(evenWhenSilenced) {}

 private:
  void OnHit(Dummy& victim) override {
    if (!evenWhenSilenced && !Enemy().StatusController().CanUseSkill()) return;
    const std::shared_ptr<StatusOverTime> status = make(Enemy());
    status->stacks = false;
    victim.StatusController().AddStatus(status);
  }

  Make make;
  bool evenWhenSilenced;
};

std::shared_ptr<StatusOverTime> Stun(EnemyBase& enemy) {
  const auto& row = SkillRow<EnemyStun>(enemy);
  return std::make_shared<StunStatus>(
      StatusOverTimeConfig{.creator = enemy, .lifeTime = row.secondApply, .chanceApply = row.percentChanceApply});
}

// Birds leave the tree that she hits with.
std::shared_ptr<StatusOverTime> Stun3015(EnemyBase& enemy) {
  const std::shared_ptr<StatusOverTime> stun = Stun(enemy);
  stun->onBegin = [self = Engine::LifeRef<EnemyBase>(enemy)] {
    static const EffectLink birds("Enemy/3015_skill_1_impact");
    if (self) birds.Show(self->Place());
  };
  return stun;
}

// A wound that opens at every blow that its owner strikes.
std::shared_ptr<StatusOverTime> Bleed(EnemyBase& enemy) {
  const auto& row = SkillRow<EnemyBleed>(enemy);
  return std::make_shared<BleedStatus>(
      StatusOverTimeConfig{.creator = enemy, .lifeTime = row.secondApply, .baseValue = row.hpLost});
}

std::shared_ptr<StatusOverTime> Bleed3033(EnemyBase& enemy) {
  const auto& row = SkillRow<EnemyData3033NormalAttack>(enemy);
  return std::make_shared<BleedStatus>(StatusOverTimeConfig{
      .creator = enemy, .lifeTime = row.bleedDuration, .baseValue = row.bleedDamage, .chanceApply = row.bleedRatio});
}

std::shared_ptr<StatusOverTime> Weaken3035(EnemyBase& enemy) {
  const auto& row = SkillRow<EnemyData3035NormalAttack>(enemy);
  return std::make_shared<WeakenArmor>(StatusOverTimeConfig{.creator = enemy,
                                                            .lifeTime = row.weakenArmorDuration,
                                                            .baseValue = row.weakenArmorReducePercent,
                                                            .chanceApply = row.weakenArmorRatio});
}

}  // namespace

MadeSkill Stuns() { return std::make_unique<LeavesStatus>(Stun); }
MadeSkill Stuns3015() { return std::make_unique<LeavesStatus>(Stun3015); }
MadeSkill Bleeds() { return std::make_unique<LeavesStatus>(Bleed); }
MadeSkill Bleeds3012() { return std::make_unique<LeavesStatus>(Bleed, true); }
MadeSkill Bleeds3033() { return std::make_unique<LeavesStatus>(Bleed3033, true); }
MadeSkill Weakens3035() { return std::make_unique<LeavesStatus>(Weaken3035, true); }

}  // namespace Drevan
