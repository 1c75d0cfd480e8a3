#include "game/profile/user_tower_data.h"

#include "game/data/game_container.h"
#include "game/data/towers.h"
#include "game/data/unit_data_base.h"
#include "game/profile/lists.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

const UserTowerData::TowerStat* UserTowerData::GetTowerStat(int towerId) const {
  auto found = std::find_if(towerStats.begin(), towerStats.end(), [&](auto& stat) { return stat.towerId == towerId; });
  return found == towerStats.end() ? nullptr : &*found;
}

int UserTowerData::GetCurrentLevel(int towerId) const {
  const TowerStat* stat = GetTowerStat(towerId);
  return stat ? stat->towerLevel : 0;
}

void UserTowerData::Upgrade(int towerId) {
  if (!GetTowerStat(towerId)) towerStats.push_back({towerId, 0});
  for (TowerStat& stat : towerStats)
    if (stat.towerId == towerId) stat.towerLevel++;
}

bool UserTowerData::IsFirstUpdate() const {
  return std::all_of(towerStats.begin(), towerStats.end(), [](auto& stat) { return stat.towerLevel < 2; });
}

bool UserTowerData::CanResetProgress() const {
  const TowerWorld& world = GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().GetCurrentTowerWorld();
  return std::any_of(towerStats.begin(), towerStats.end(),
                     [&](auto& stat) { return Contains(world.towers, stat.towerId); });
}

void UserTowerData::ResetUserTowerData() {
  const TowerWorld& world = GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().GetCurrentTowerWorld();
  std::erase_if(towerStats, [&](const TowerStat& stat) { return Contains(world.towers, stat.towerId); });
}

}  // namespace Drevan
