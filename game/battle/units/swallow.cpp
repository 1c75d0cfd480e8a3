#include "game/battle/units/swallow.h"

#include "engine/base/random.h"
#include "game/battle/units/counts_as_hero.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/rally_soldier.h"

namespace Drevan {

void Swallow(Dummy& victim) {
  if (!victim.IsAlive()) return;
  if (auto* enemy = dynamic_cast<EnemyBase*>(&victim)) return enemy->LeaveUnseen();
  victim.Suicide();
  if (auto* soldier = dynamic_cast<RallySoldier*>(&victim)) return soldier->DieImmediate();
  victim.Remove();
  victim.SetShown(false);  // until he comes back: he falls where nobody sees it
}

Dummy* ChoosePrey(std::span<Dummy* const> there) {
  std::vector<Dummy*> heroes, soldiers;
  std::vector<const Unit*> towers;
  for (Dummy* one : there) {
    if (!one->IsAlive()) continue;
    if (CountsAsHero(one)) heroes.push_back(one);
    const auto* soldier = dynamic_cast<RallySoldier*>(one);
    const Unit* tower = soldier ? soldier->tower.Get() : nullptr;
    if (!tower || std::ranges::find(towers, tower) != towers.end()) continue;
    towers.push_back(tower);
    soldiers.push_back(one);
  }
  const std::vector<Dummy*>& prey = heroes.empty() ? soldiers : heroes;
  return prey.empty() ? nullptr : prey[std::size_t(Engine::Random::Game().Int(0, int(prey.size())))];
}

}  // namespace Drevan
