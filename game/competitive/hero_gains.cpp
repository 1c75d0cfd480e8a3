#include "game/competitive/hero_gains.h"

#include "engine/events/events.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/units/hero_base.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

HeroGains& HeroGains::OfBattle() { return GamePlayControllerBase::Instance()->Object().GetOrAdd<HeroGains>(); }

void HeroGains::OnCreate() {
  Events::Listen(GamePlayEvent::onHeroRevive, this, [this] {
    const HeroBase* back = Events::Get<Ref<HeroBase>>(GamePlayEvent::onHeroRevive).Get();
    for (Given& one : all)
      if (one.hero.Get() == back) Put(one);
  });
}

void HeroGains::Give(HeroBase& hero, const Gain& gain) {
  auto known = std::ranges::find_if(all, [&](const Given& one) { return one.hero.Get() == &hero && one.gain == gain; });
  if (known == all.end()) known = all.insert(all.end(), Given{.hero = hero, .gain = gain});
  known->times++;
  if (hero.IsAlive()) Put(*known);
}

// In place of what it was before. Who was in full health stays so.
void HeroGains::Put(Given& given) {
  HeroBase* hero = given.hero.Get();
  if (!hero) return;
  RPGStatCollection& stats = hero->Stats();
  HealthPoint& health = *stats.GetHealth();
  const bool isFull = health.IsFull();
  const auto& [stat, order, value, ofTheRest] = given.gain;
  stats.RemoveStatModifier(stat, given.modifier);
  const float sum =
      ofTheRest ? (1 - stats.Value(stat)) * (1 - std::pow(1 - value, float(given.times))) : value * float(given.times);
  given.modifier = stats.AddStatModifier(stat, {.order = order, .value = sum, .stacks = true, .stays = true});
  if (isFull) health.SetCurrentValueToMax();
}

}  // namespace Drevan
