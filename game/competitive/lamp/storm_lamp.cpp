#include "engine/effects/effect.h"
#include "engine/events/events.h"
#include "engine/time/frame.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/actions.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"
#include "game/competitive/lamp/defensive_point.h"
#include "game/core/events/game_play_event.h"
#include "game/data/defense.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

const DefensivePoint8005Passive& DefensivePoint8005::PassiveData() const {
  return RowAt(static_cast<const DefensivePoint8005Data&>(Data()).passiveStats, 0);
}

void DefensivePoint8005::OnEnable() {
  DefensivePointBase::OnEnable();
  Events::Listen(GamePlayEvent::ON_SPELL_INIT_READY, this, [this] { Initialize(); });
}

void DefensivePoint8005::OnDisable() {
  Events::StopAll(this);
  DefensivePointBase::OnDisable();
}

void DefensivePoint8005::Initialize() {
  bolts.clear();
  for (HeroBase* hero : GamePlayControllerBase::Instance()->GetHeroes()) bolts.push_back({.hero = *hero});
}

void DefensivePoint8005::GetHurt(const DamageInfo& damageInfo) {
  static const EffectLink crackle("Defensive_point/8005_lighting_loop");
  DefensivePointBase::GetHurt(damageInfo);
  if (ShowHurt()) crackle.Show(Place());
}

// --- how it is charged

// Whoever a hero has turned to is listened to once in each of its lives.
void DefensivePoint8005::OnUpdate(float) {
  for (LightingBolt8005& bolt : bolts) {
    auto* target = bolt.hero ? dynamic_cast<EnemyBase*>(bolt.hero->CurrentTarget()) : nullptr;
    if (!target || bolt.watched == target) continue;
    bolt.watched = *target;
    target->onGetHurt.RemoveOwner(this);
    target->onGetHurt.Add(this, [this](const DamageInfo& hit) { OnEnemyHurt(hit); });
  }
}

void DefensivePoint8005::OnEnemyHurt(const DamageInfo& hit) {
  const Unit* by = hit.creator.Get();
  const auto bolt = std::ranges::find_if(bolts, [by](const auto& one) { return by && one.hero.Get() == by; });
  if (bolt == bolts.end() || ++bolt->takeDamageCount < PassiveData().attackTime || PassiveData().maxTargets < 1) return;
  bolt->takeDamageCount = 0;
  if (auto* target = dynamic_cast<EnemyBase*>(bolt->hero->CurrentTarget())) Run(Discharge(*target));
}

// --- the lightning

// It spares whom it starts from. Those whom it passed stay within its reach.
Routine DefensivePoint8005::Discharge(LifeRef<EnemyBase> last) {
  static const EffectLink lightning("Defensive_point/8005_lighting_bolt");
  const DefensivePoint8005Passive& row = PassiveData();
  if (row.maxTargets == 1) {
    if (last) Strike(*last, row.strikeDamage);
    co_return;
  }
  constexpr float seek = 0.1f, jump = 0.12f;
  std::vector<LifeRef<EnemyBase>> struck{last}, near;
  const auto holds = [](const std::vector<LifeRef<EnemyBase>>& list, const EnemyBase* one) {
    return std::ranges::find(list, one, &LifeRef<EnemyBase>::Get) != list.end();
  };
  for (int i = 0; i < row.maxTargets - 1; i++) {
    co_await Wait(seek);
    if (!last) co_return;
    const Vec2 from = last->Place();
    for (const LifeRef<EnemyBase>& one : SpawnControllerBase::Instance()->Enemies())
      if (one && !holds(near, one.Get()) && Distance(one->Place(), from) <= row.range) near.push_back(one);
    EnemyBase* next = nullptr;
    for (const LifeRef<EnemyBase>& one : near)
      if (one && one->IsAlive() && !holds(struck, one.Get()) &&
          (!next || Distance(one->Place(), from) < Distance(next->Place(), from)))
        next = one.Get();
    const LifeRef<EnemyBase> chosen = next;
    co_await Wait(jump);
    if (!chosen) continue;
    if (SceneObject* shown = lightning.Show(from)) shown->Get<Effect>()->target = chosen->Object();
    Strike(*chosen, row.strikeDamage * std::pow(1 - row.decreaseRatioPerTarget, float(i + 2)));
    struck.push_back(chosen);
    last = chosen;
  }
}

void DefensivePoint8005::Strike(const EnemyBase& enemy, float damage) {
  static const EffectLink impact("Defensive_point/8005_lighting_impact");
  impact.Show(enemy.Place());
  AreaHit{.radius = 0.3f, .time = 0.1f}.Strike(*this, enemy.Place(),
                                               {.isAoe = true, .damage = damage, .showVfxNormalAtk = false});
}

}  // namespace Drevan
