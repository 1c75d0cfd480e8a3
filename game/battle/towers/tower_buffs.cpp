/*
 * Keeps, for each tower, the auras that reach it in order of arrival, and lets one aura of each
 * kind count. An aura reports towers that enter or leave it, its signals change that tower's list,
 * and Refresh then has the tower update its upgrades and redraws one sign per stat.
 */
#include "game/battle/towers/tower_buffs.h"

#include "engine/object/pool.h"
#include "game/battle/towers/building.h"
#include "game/battle/units/effects.h"

namespace Drevan {

using namespace Engine;

template <class Act>
void TowerBuffManager::ForEach(Act act) const {
  for (std::size_t i = 0; i < offered.size(); i++) {
    const auto end = offered.begin() + std::ptrdiff_t(i);
    // Kinds 7, 7, 9 act for the first and the third; once the first is erased, the second has no
    // earlier like and counts.
    if (std::none_of(offered.begin(), end, [&](const TowerAura* earlier) { return earlier->IsLike(*offered[i]); }))
      act(*offered[i]);
  }
}

void TowerBuffManager::AddBuff(const TowerAura& by) {
  // The list holds bare addresses, so an aura has to leave it before it is destroyed.
  offered.push_back(&by);
  Refresh();
}

void TowerBuffManager::RemoveBuff(const TowerAura& by) {
  // An aura that isn't listed causes no refresh.
  if (std::erase(offered, &by)) Refresh();
}

void TowerBuffManager::AppendTo(std::vector<StatChange>& changes) const {
  ForEach([&](const TowerAura& aura) { changes.push_back(aura.Change()); });
}

void TowerBuffManager::Reset() {
  offered.clear();
  Refresh();
}

void TowerBuffManager::Refresh() {
  static const EffectLink damage("Status/fx_status_buff_atk_damage"), speed("Status/fx_status_buff_atk_speed");
  if (tower.IsOn()) tower.UpdateUpgrades();
  for (Sign& sign : signs) {
    const TowerAura* first = nullptr;
    ForEach([&](const TowerAura& aura) {
      // Two kinds that change the same stat share one sign, though AppendTo passes on both
      // changes.
      if (!first && aura.Change().stat == sign.stat) first = &aura;
    });
    SceneObject* shown = sign.effect.Get();
    if (!first) {
      if (shown) Pool::Despawn(*shown);
      sign.effect = nullptr;
      continue;
    }
    // It is larger on the tower that it comes from.
    const bool isOwn = first->Owner() == &tower;
    if (!shown) shown = (sign.stat == RPGStatType::Damage ? damage : speed).Show({}, &tower.Object());
    if (!shown) continue;
    // Set on every refresh, because a sign already shown may pass from the tower's own aura to a
    // neighbour's.
    shown->SetLocalPosition(Vec2{0, isOwn ? 0.13f : 0});
    shown->SetLocalScale(isOwn ? 1.3f : 1);
    sign.effect = *shown;
  }
}

void TowerAura::OnCreate() {
  entered.Add([this](Building& tower) { tower.Buffs().AddBuff(*this); });
  left.Add([this](Building& tower) { tower.Buffs().RemoveBuff(*this); });
}

void TowerAura::ActiveSkill(Building& by, const StatChange& what) {
  Object().SetActive(false);
  owner = by;
  kind = by.Id();
  change = what;
  Object().SetActive(true);
}

Building* TowerAura::GetTarget(const Collider& touched) const { return touched.Get<Building>(); }

}  // namespace Drevan
