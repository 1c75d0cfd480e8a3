#include "game/data/competitive.h"

#include "game/core/base/text_format.h"
#include "game/data/rows.h"

namespace Drevan {

int TournamentConfigData::GetTournamentConfig() const { return RowAt(configs, 0).mapUnlock; }

const TournamentStatData* TournamentBuffConfig::GetBuffDataById(int buffId) const {
  return FindRow(tournamentBuffDatas, &TournamentStatData::statId, buffId);
}
const TournamentStatData* TournamentNerfConfig::GetNerfDataById(int statId) const {
  return FindRow(tournamentNerfDatas, &TournamentStatData::statId, statId);
}

int TournamentEloConfig::GetRankByElo(std::int64_t eloCheck) const {
  for (auto info = eloInfos.rbegin(); info != eloInfos.rend(); info++)
    if (info->eloLimit <= eloCheck) return info->rank;
  return -1;
}

const TournamentReward::TournamentRewardData* TournamentReward::GetRewardData(int rankId) const {
  return FindRow(tournamentRewardDatas, &TournamentRewardData::rank, rankId);
}

const WavesByNumber& EndlessMapData::GetMapData() const {
  if (dictMapData.Empty()) dictMapData = GroupWaves(waveInfos);
  return dictMapData;
}
const WavesByNumber& EndlessMapData::GetMapLoopData() const {
  if (dictMapLoopData.Empty()) dictMapLoopData = GroupWaves(loopWaveInfos);
  return dictMapLoopData;
}

const TournamentEnemyConfig& TournamentMapData::GetTournamentEnemyConfig() const { return RowAt(enemyConfig, 0); }

int TournamentGoldDropData::GetGoldDropByWaveId(int waveId) const {
  const TournamentGoldDrop* drop = FindRow(goldDrops, &TournamentGoldDrop::waveId, waveId);
  return drop ? drop->gold : 0;
}
std::vector<int> TournamentGoldDropData::GetGoldDrops() const {
  std::vector<int> drops;
  for (const TournamentGoldDrop& drop : goldDrops) drops.push_back(drop.gold);
  return drops;
}

const TournamentDatabase::TournamentMap& TournamentDatabase::GetTournamentMap(int tournamentMapId) const {
  const TournamentMap* map = FindRow(mapsPool, &TournamentMap::tournamentMapId, tournamentMapId);
  return map ? *map : RowAt(mapsPool, 0);
}

std::vector<int> TournamentDatabase::GetTowerIds() const {
  std::vector<int> ids;
  for (const TournamentTowerUnit& tower : towerUnitDb) ids.push_back(tower.towerId);
  return ids;
}

std::vector<Reward> DefendModeReward::GetRewards(int wave) const {
  std::vector<Reward> rewards;
  for (const DefendModeRewardData& row : defendModeRewardDatas)
    if (row.wave <= wave) rewards = Reward::MergeRewards({row.rewards, rewards});
  return rewards;
}

const DefensiveEnemyConfig& DefensiveModeMapData::GetDefensiveEnemyConfig() const { return RowAt(enemyConfig, 0); }

const TournamentMapData* TournamentDataContainer::GetMap(int tournamentMapId) {
  return Tables::Get<TournamentMapData>(Format("CSV/TournamentMaps/tournament_map_{0}", tournamentMapId));
}
const TournamentGoldDropData& TournamentDataContainer::GetMapGoldDrop(int tournamentMapId) {
  return Tables::GetOrEmpty<TournamentGoldDropData>(
      Format("CSV/TournamentMaps/tournament_gold_drop_map_{0}", tournamentMapId));
}

const DefensiveModeMapData* DefendModeDataBase::GetMap(int mapId) {
  return Tables::Get<DefensiveModeMapData>(Format("CSV/DefensiveMaps/defensive_map_{0}", mapId));
}

}  // namespace Drevan
