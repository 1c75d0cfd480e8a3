#include "game/battle/enemies/parts/poison_area.h"

#include "game/battle/units/contact/status_area.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/effect_statuses.h"

namespace Drevan {

void InitPoison(Dump& puddle, EnemyBase& boss, const EnemyData3020Skill1& row) {
  puddle.InitDump<PoisonStatus>({.damage = row.ratioPoisonPerSecond,
                                 .interval = row.intervalTimePoison,
                                 .isShareOfHealth = true,
                                 .damageType = boss.damageType,
                                 .lifeTime = row.timeLifePoison,
                                 .effectOnType = {EffectOnType::Hero}},
                                boss);
}

}  // namespace Drevan
