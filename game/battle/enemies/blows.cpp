#include "game/battle/enemies/skills.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"

namespace Drevan {

namespace {

class Stuns final : public SkillEnemy {
  void OnHit(Dummy& victim) override {
    if (!Enemy().StatusController().CanUseSkill()) return;
    const EnemyStun& row = TableOf<EnemyData3009>(Enemy()).GetSkill1(Enemy().level);
    victim.StatusController().Add<StunStatus>(
        StatusOverTimeConfig{.creator = Enemy(), .lifeTime = row.secondApply, .chanceApply = row.percentChanceApply});
  }
};

// A wound that opens at every blow that its owner strikes.
template <class Data, bool evenWhenSilenced>
class Bleeds final : public SkillEnemy {
  void OnHit(Dummy& victim) override {
    if (!evenWhenSilenced && !Enemy().StatusController().CanUseSkill()) return;
    const EnemyBleed& row = TableOf<Data>(Enemy()).GetSkill1(Enemy().level);
    const auto bleed = std::make_shared<BleedStatus>(
        StatusOverTimeConfig{.creator = Enemy(), .lifeTime = row.secondApply, .baseValue = row.hpLost});
    bleed->stacks = false;
    victim.StatusController().AddStatus(bleed);
  }
};

}  // namespace

EnemySkill Stuns3009() { return std::make_unique<Stuns>(); }
EnemySkill Bleeds3011() { return std::make_unique<Bleeds<EnemyData3011, false>>(); }
EnemySkill Bleeds3012() { return std::make_unique<Bleeds<EnemyData3012, true>>(); }

}  // namespace Drevan
