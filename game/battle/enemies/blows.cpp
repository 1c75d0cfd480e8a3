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

template <class Data>
std::shared_ptr<StatusOverTime> Stun(EnemyBase& enemy) {
  const EnemyStun& row = TableOf<Data>(enemy).GetSkill1(enemy.level);
  return std::make_shared<StunStatus>(
      StatusOverTimeConfig{.creator = enemy, .lifeTime = row.secondApply, .chanceApply = row.percentChanceApply});
}

// Birds leave the tree that she hits with.
std::shared_ptr<StatusOverTime> Stun3015(EnemyBase& enemy) {
  const std::shared_ptr<StatusOverTime> stun = Stun<EnemyData3015>(enemy);
  stun->onBegin = [self = Engine::LifeRef<EnemyBase>(enemy)] {
    static const EffectLink birds("Enemy/3015_skill_1_impact");
    if (self) birds.Show(self->Place());
  };
  return stun;
}

// A wound that opens at every blow that its owner strikes.
template <class Data>
std::shared_ptr<StatusOverTime> Bleed(EnemyBase& enemy) {
  const EnemyBleed& row = TableOf<Data>(enemy).GetSkill1(enemy.level);
  return std::make_shared<BleedStatus>(
      StatusOverTimeConfig{.creator = enemy, .lifeTime = row.secondApply, .baseValue = row.hpLost});
}

std::shared_ptr<StatusOverTime> Bleed3033(EnemyBase& enemy) {
  const auto& row = TableOf<EnemyData3033>(enemy).GetNormalAttackDataByLevel(enemy.level);
  return std::make_shared<BleedStatus>(StatusOverTimeConfig{
      .creator = enemy, .lifeTime = row.bleedDuration, .baseValue = row.bleedDamage, .chanceApply = row.bleedRatio});
}

std::shared_ptr<StatusOverTime> Weaken3035(EnemyBase& enemy) {
  const auto& row = TableOf<EnemyData3035>(enemy).GetNormalAttackDataByLevel(enemy.level);
  return std::make_shared<WeakenArmor>(StatusOverTimeConfig{.creator = enemy,
                                                            .lifeTime = row.weakenArmorDuration,
                                                            .baseValue = row.weakenArmorReducePercent,
                                                            .chanceApply = row.weakenArmorRatio});
}

}  // namespace

EnemySkill Stuns3009() { return std::make_unique<LeavesStatus>(Stun<EnemyData3009>); }
EnemySkill Stuns3015() { return std::make_unique<LeavesStatus>(Stun3015); }
EnemySkill Stuns3034() { return std::make_unique<LeavesStatus>(Stun<EnemyData3034>); }
EnemySkill Bleeds3011() { return std::make_unique<LeavesStatus>(Bleed<EnemyData3011>); }
EnemySkill Bleeds3012() { return std::make_unique<LeavesStatus>(Bleed<EnemyData3012>, true); }
EnemySkill Bleeds3033() { return std::make_unique<LeavesStatus>(Bleed3033, true); }
EnemySkill Weakens3035() { return std::make_unique<LeavesStatus>(Weaken3035, true); }

}  // namespace Drevan
