#include "game/battle/units/rally_soldier.h"

#include "engine/object/pool.h"
#include "game/battle/units/stat_rows.h"

namespace Drevan {

using namespace Engine;

void RallySoldier::SetRow(const SoldierData& newRow, std::span<const StatChange> newUpgrades) {
  row = newRow;
  upgrades.assign(newUpgrades.begin(), newUpgrades.end());
  damageType = row.damageType;
  level = row.level;
  slack = 0.2f;
  if (!attackMelee) attackMelee = std::make_unique<Attack>(*this, Motion::AttackMelee, 0.3f);
  Stats().ClearStatModifiers();
  ConfigureStats(Stats(), row);
  Stats().SetEquipment(upgrades);
  BindHealth();
  regenHp.delay = row.timeTriggerRegeneration;
  SearchTarget().SetTargetType(row.searchTarget);
  SearchTarget().SetBlockNumber(row.blockEnemy);
  if (comesBack && State().Current() == ActionState::Die) DieImmediate();  // in time to come back with the others
  if (comingBack.IsRunning()) Reborn();
}

void RallySoldier::SetUpgrades(std::span<const StatChange> newUpgrades) {
  upgrades.assign(newUpgrades.begin(), newUpgrades.end());
  Stats().SetEquipment(upgrades);
}

void RallySoldier::Rally(Vec2 place) {
  posDefault = place;
  if (IsAlive()) GoTo(place, ActionState::Rally);
}

void RallySoldier::MoveToPosDefault() { Rally(posDefault); }

void RallySoldier::Remove() {
  StopAll();
  if (!Act(*this, Motion::Die, [this] { Leave(); })) Leave();
}

void RallySoldier::DieImmediate() {
  StopAll();
  Leave();
}

void RallySoldier::Leave() {
  const float seconds = Stats().Value(RPGStatType::TimeRevive);
  Object().SetActive(false);
  if (!comesBack) return Pool::Despawn(Object());
  comingBack = Run(ComeBack(seconds));
}

bool RallySoldier::CanComeBack() const { return !tower || tower->State().Current() != ActionState::Stun; }

Routine RallySoldier::ComeBack(float seconds) {
  co_await Wait(seconds);
  while (!CanComeBack()) co_await Wait(0.1f);
  Reborn();
}

void RallySoldier::Reborn() {
  comingBack.Stop();
  Stats().ClearStatModifiers();
  ConfigureStats(Stats(), row);
  Stats().SetEquipment(upgrades);
  SetPlace(home);
  Object().SetActive(true);
  OnReborn();
  Rally(posDefault);
}

}  // namespace Drevan
