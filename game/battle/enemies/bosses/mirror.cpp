#include "game/battle/enemies/bosses/mirror.h"

#include "game/battle/units/battle_field.h"
#include "game/battle/units/effects.h"

namespace Drevan {

using namespace Engine;

EnemyBase* Mirror::Bring(int id, const EnemyBase& boss, const Terms& terms, const PathLine& line,
                         PathLine::Points route, Vec2 place) {
  EnemyBase* made = Port<BattleField>::Get().SpawnEnemy(id, place, &line, std::move(route));
  Mirror* self = made ? made->Skills().Get<Mirror>() : nullptr;
  if (!self) return nullptr;
  RPGStatCollection& stats = made->Stats();
  for (const RPGStatType type : {RPGStatType::Armor, RPGStatType::Resistance, RPGStatType::Damage})
    stats.SetBase(type, stats.GetStat(type)->StatBaseValue() * terms.ratio);
  stats.GetHealth()->SetCurrentValue(boss.Stats().GetHealth()->CurrentValue());
  made->lifePoint = terms.lifePoint;
  self->isShattering = true;
  self->endsAt = Time::Now() + made->Spine().LengthOf(self->motion) + terms.seconds;
  self->Play([made] {
    made->EnableColliderImmediate();
    made->GoOn();
  });
  return made;
}

void Mirror::Update(float) {
  if (endsAt >= 0 && Time::Now() >= endsAt) Vanish(true);
}

void Mirror::Vanish(bool withEffect) {
  if (!Enemy().IsAlive()) return;
  isShattering = withEffect;
  Enemy().Suicide();
  Enemy().CheckEnemyDie();
  Enemy().Remove();
}

void Mirror::OnDead() {
  static const EffectLink splinters("Enemy/3038_phase2_clone_disappear");
  if (isShattering) splinters.Show(Enemy().Place());
}

int Company::Count() {
  std::erase_if(all, [](const LifeRef<EnemyBase>& one) { return !one || !one->IsAlive(); });
  return int(all.size());
}

void Company::Dismiss() {
  for (const LifeRef<EnemyBase>& one : std::exchange(all, {}))
    if (one) one->Skills().Get<Mirror>()->Vanish(false);
}

}  // namespace Drevan
