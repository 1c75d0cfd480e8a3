#include "game/data/campaign.h"

#include "game/core/assets/tables.h"
#include "game/core/base/text_format.h"
#include "game/core/ports/online.h"
#include "game/data/heroes.h"
#include "game/data/rows.h"

namespace Drevan {

WavesByNumber GroupWaves(const std::vector<WaveInfo>& rows) {
  WavesByNumber waves;
  for (const WaveInfo& row : rows) waves[row.wave].push_back(row);
  return waves;
}

Engine::Dict<int, int> CountEnemies(const std::vector<WaveInfo>& rows) {
  Engine::Dict<int, int> counts;
  for (const WaveInfo& row : rows) counts[row.enemyId]++;
  return counts;
}

int MapStatBase::GetStar(int currentLifePoint) const {
  return currentLifePoint >= condition3Star ? 3 : currentLifePoint >= condition2Star ? 2 : 1;
}

const WavesByNumber& MapCampaignInfo::GetMapData() const {
  if (dictMapData.Empty()) dictMapData = GroupWaves(waveInfos);
  return dictMapData;
}

const std::vector<int>& MapCampaignInfo::GetEnemyUnlock() const {
  if (listEnemyUnlock.empty())
    for (auto& [enemy, count] : GetTotalEnemyInMap()) listEnemyUnlock.push_back(enemy);
  return listEnemyUnlock;
}

int MapCampaignInfo::GetTotalEnemyInMapById(int enemyId) const {
  auto isEnemy = [&](const WaveInfo& row) { return row.enemyId == enemyId; };
  return int(std::count_if(waveInfos.begin(), waveInfos.end(), isEnemy));
}

std::vector<int> WorldMapGoldDrop::GetGoldDropByMapId(int mapId) const {
  const GoldDropInfo* info = FindRow(goldDropInfos, &GoldDropInfo::stageId, mapId);
  return info ? GenGoldDrop(*info) : std::vector<int>();
}

std::vector<int> WorldMapGoldDrop::GenGoldDrop(const GoldDropInfo& drop) {
  return {drop.goldWave0,  drop.goldWave1,  drop.goldWave2,  drop.goldWave3,  drop.goldWave4,  drop.goldWave5,
          drop.goldWave6,  drop.goldWave7,  drop.goldWave8,  drop.goldWave9,  drop.goldWave10, drop.goldWave11,
          drop.goldWave12, drop.goldWave13, drop.goldWave14, drop.goldWave15, drop.goldWave16};
}

const std::vector<Reward>& RewardCampaignInfo::GetWinReward() const {
  if (starRewards.empty()) throw std::out_of_range("Do not have win reward");
  return starRewards.front().rewards;
}

const std::vector<Reward>& RewardCampaignInfo::GetStarReward(int star) const {
  if (star < 0 || std::size_t(star) >= starRewards.size()) throw std::out_of_range("Do not have star reward");
  return starRewards[std::size_t(star)].rewards;
}

std::vector<Reward> RewardCampaignInfo::GetStarReward(int fromStar, int toStar) const {
  if (fromStar >= toStar) throw std::out_of_range("Do not have star reward");
  std::vector<Reward> rewards;
  for (int star = fromStar + 1; star <= toStar; star++) rewards = Reward::MergeRewards({rewards, GetStarReward(star)});
  return Reward::MergeRewards({rewards, GetWinReward()});
}

const RewardCampaignInfo& AllRewardCampaignInfo::GetRewardByCampaignId(int id) const {
  const RewardCampaignInfo* reward = rewardCampaigns.Find(id);
  if (!reward) throw std::out_of_range(Format("CampaignId is not exist {0}", id));
  return *reward;
}

UnlockCampaignData::UnlockCampaignData(const AllRewardCampaignInfo& rewards) {
  std::vector<int> ids;
  for (auto& [id, reward] : rewards.rewardCampaigns) ids.push_back(id);
  std::sort(ids.begin(), ids.end());
  dataUnlockDict[0] = -1;
  for (std::size_t i = 0; i < ids.size(); i++) {
    bool isNightmare = i % 2;
    if (i > 0) dataUnlockDict[ids[i]] = ids[i - (isNightmare ? 1 : 2)];
    if (!isNightmare) dataNextDict[ids[i]] = i + 2 < ids.size() ? ids[i + 2] : -1;
  }
}

int UnlockCampaignData::GetNextMap(int campaignId) const {
  int next = dataNextDict.At(campaignId);
  return next == -1 ? campaignId + 100 : next;
}

const TrialHeroData::TrialData* TrialHeroData::GetDataTrial(int campaignId) const {
  for (const TrialData& trial : trialDatas)
    if (MapCampaignInfo::GetCampaignId(trial.worldId, trial.stageUnlock, trial.modeStage) == campaignId &&
        PlayableHeroes::Has(trial.heroTrial))
      return &trial;
  return nullptr;
}

const TrialHeroData::TrialData* TrialHeroData::GetDataTrialByHero(int heroId) const {
  return FindRow(trialDatas, &TrialData::heroTrial, heroId);
}

const WatchAdCallHeroData::HeroData* WatchAdCallHeroData::GetHeroById(int heroId) const {
  return FindRow(heroDatas, &HeroData::heroId, heroId);
}

const WatchAdsCampaignData& WatchAdsCampaignDatabase::GetData() const { return RowAt(items, 0); }
const WatchAdsAddLifePointData::Data& WatchAdsAddLifePointData::GetData() const { return RowAt(items, 0); }

// The remote configuration can choose other stages.
MapDataBase::MapDataBase()
    : TableFolder("CSV/MapCampaigns", [] { return Port<Analytics>::Get().GetCampaignLevelDesignDataId(); }) {}

const MapCampaignInfo* MapDataBase::GetMap(int worldId, int mapId, int mode) {
  return Tables::Get<MapCampaignInfo>(PathOf(Format("Map_{0}_{1}_{2}", worldId, mapId, mode)));
}

const WorldMapGoldDrop& MapDataBase::GetMapGoldDrop(int worldId, int mode) {
  return Get<WorldMapGoldDrop>(Format("Map_Gold_Drop_{0}_{1}", worldId, mode));
}

const AllRewardCampaignInfo& MapDataBase::GetAllReward() {
  return Tables::GetOrEmpty<AllRewardCampaignInfo>("CSV/MapCampaigns/Rewards");
}

const UnlockCampaignData& MapDataBase::GetUnlockCampaignData() {
  if (!unlocks) unlocks.emplace(GetAllReward());
  return *unlocks;
}

const TrialHeroData& MapDataBase::GetTrialHeroData() {
  return Tables::GetOrEmpty<TrialHeroData>("CSV/MapCampaigns/TrialHeroData");
}

int MapDataBase::GetUnlockCampaign(int worldId, int mapId) {
  return GetUnlockCampaignData().GetUnlockMap(MapCampaignInfo::GetCampaignId(worldId, mapId, 0));
}
int MapDataBase::GetNextCampaign(int worldId, int mapId) {
  return GetUnlockCampaignData().GetNextMap(MapCampaignInfo::GetCampaignId(worldId, mapId, 0));
}

}  // namespace Drevan
