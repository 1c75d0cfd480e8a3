#include "game/data/game_container.h"

#include "game/data/ads.h"
#include "game/data/competitive.h"
#include "game/data/encyclopedia.h"
#include "game/data/event_database.h"
#include "game/data/heroes.h"
#include "game/data/inventory.h"
#include "game/data/offers.h"
#include "game/data/open_events.h"
#include "game/data/rows.h"
#include "game/data/season_events.h"
#include "game/data/skins.h"
#include "game/data/spells.h"
#include "game/data/towers.h"
#include "game/data/tutorial.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

GameContainer& GameContainer::Instance() {
  static GameContainer& instance = *new GameContainer;
  return instance;
}

const TowerData* GameContainer::GetTowerData(int towerId) { return Get<UnitDataBase>().GetTowerById(towerId); }
const TowerRaiseCost& GameContainer::GetTowerCost(int towerId) {
  return Get<UnitDataBase>().Get<TowerCost>().raiseCosts.At(towerId);
}
const std::vector<TowerUnlock>& GameContainer::GetTowerUnlocks() {
  return GetResource<TowerUnlockData>("CSV/Units/TowerUnlockData").unlocks;
}
const TowerUpgradeData& GameContainer::GetTowerUpgradeData() {
  return GetResource<TowerUpgradeData>("CSV/UpgradeTowerSystem/TowerUpgradeData");
}

const HeroData* GameContainer::GetHeroData(int heroId) { return Get<UnitDataBase>().GetHeroById(heroId); }
const HeroCollection& GameContainer::GetHeroCollection() {
  return GetResource<HeroCollection>("CSV/Units/HeroCollection");
}
const HeroUnlockConditionData& GameContainer::GetHeroUnlockData() {
  return GetResource<HeroUnlockConditionData>("CSV/Units/HeroUnlockConditionData");
}
const HeroSkillUpgradeData& GameContainer::GetHeroSkillUpgrade() {
  return GetResource<HeroSkillUpgradeData>("CSV/HeroRoom/HeroSkillUpgradeData");
}
const Skin::SkinDatabase& GameContainer::GetHeroSkinDatabase() {
  return GetResource<Skin::SkinDatabase>("CSV/HeroRoom/SkinDatabase");
}

const MapCampaignInfo* GameContainer::GetMapData(int campaignId) {
  auto [world, map, mode] = MapCampaignInfo::GetWorldMapModeId(campaignId);
  return GetMapData(world, map, mode);
}
const MapCampaignInfo* GameContainer::GetMapData(int worldId, int mapId, int mode) {
  return Get<MapDataBase>().GetMap(worldId, mapId, mode);
}
const WorldMapGoldDrop& GameContainer::GetWorldMapGoldDrop(int worldId, int mode) {
  return Get<MapDataBase>().GetMapGoldDrop(worldId, mode);
}
int GameContainer::GetWorldMapSize(int worldId) { return int(GetWorldMapGoldDrop(worldId, 0).goldDropInfos.size()); }
const MapWatchAdCallHeroData::MapData* GameContainer::GetCallHeroMapData(int worldId, int mapId, int mode) {
  auto& table = GetResource<MapWatchAdCallHeroData>("CSV/MapCampaigns/MapWatchAdCallHeroData");
  for (const MapWatchAdCallHeroData::MapData& map : table.mapDatas)
    if (map.worldId == worldId && map.stageId == mapId && map.modeId == mode) return &map;
  return nullptr;
}
const WatchAdCallHeroData& GameContainer::GetHeroesWatchAdsPool() {
  if (pool.heroDatas.empty())
    for (const WatchAdCallHeroData::HeroData& hero :
         GetResource<WatchAdCallHeroData>("CSV/MapCampaigns/WatchAdCallHeroData").heroDatas)
      if (PlayableHeroes::Has(hero.heroId)) pool.heroDatas.push_back(hero);
  return pool;
}
const WatchAdsCampaignData& GameContainer::GetWatchAdsCampaignDatabase() {
  return GetResource<WatchAdsCampaignDatabase>("CSV/MapCampaigns/WatchAdsCampaignDatabase").GetData();
}
const WatchAdsAddLifePointData::Data& GameContainer::GetWatchAdsAddLifePointDatabase() {
  return GetResource<WatchAdsAddLifePointData>("CSV/MapCampaigns/WatchAdsAddLifePointData").GetData();
}

const Spell::GetMoreSpellConfig& GameContainer::GetMoreSpellDatabase() {
  return GetResource<Spell::GetMoreSpellConfig>("CSV/Inventory/GetMoreSpellConfig");
}
const RuneDismantleDatabase& GameContainer::GetRuneDismantleDatabase() {
  return GetResource<RuneDismantleDatabase>("CSV/Inventory/RuneDismantleDatabase");
}
const TutorialData& GameContainer::GetTutorialData() {
  return GetResource<TutorialData>("CSV/Tutorials/tutorial_data");
}
const AdRewardDatabase& GameContainer::GetAdRewardDatabase() {
  return GetResource<AdRewardDatabase>("CSV/RewardedAd/AdRewardDatabase");
}
const RatingData& GameContainer::GetRatingDatabase() { return GetResource<RatingData>("CSV/RatingData/RatingData"); }

const DailyCheckin::DailyCheckinDatabase& GameContainer::GetDailyCheckinDb() {
  return GetResource<DailyCheckin::DailyCheckinDatabase>("CSV/DailyCheckin/DailyCheckinDatabase");
}
const std::vector<Reward>& GameContainer::GetPreRegister() {
  return GetResource<PreRegisterData>("CSV/PreRegister/PreRegisterData").rewardsPremium;
}
const FirstPurchaseRewardDatabase& GameContainer::GetFirstPurchaseReward() {
  return GetResource<FirstPurchaseRewardDatabase>("CSV/GameOpsEvent/FirstPurchase/FirstPurchaseRewardDatabase");
}
const CommunityRewardDatabase& GameContainer::GetCommunityReward() {
  return GetResource<CommunityRewardDatabase>("CSV/GameOpsEvent/CommunityRewardDatabase");
}
const OfferPackageDatabase& GameContainer::GetOfferPackageDatabase() {
  return GetResource<OfferPackageDatabase>("CSV/GameOpsEvent/OfferPackage/OfferPackageDatabase");
}
const GloryRoadDatabase& GameContainer::GetGloryRoadData() {
  return GetResource<GloryRoadDatabase>("CSV/GameOpsEvent/GloryRoad/GloryRoadDatabase");
}
const CorvelUtils::CorvelEventCsvDatabase& GameContainer::GetCorvelEventCsvDatabase() {
  return GetResource<CorvelUtils::CorvelEventCsvDatabase>("CSV/GameOpsEvent/CorvelEventCsvDatabase");
}
BattlePassLevelDatabase& GameContainer::GetBattlePassLevelData() {
  return Get<EventDatabase>().Get<BattlePassLevelDatabase>("BattlePass/BattlePassLevelDatabase");
}
BattlePassCondition& GameContainer::GetBattlePassConditionData() {
  return Get<EventDatabase>().Get<BattlePassCondition>("BattlePass/BattlePassCondition");
}
BattlePassBuyTokenDatabase& GameContainer::GetBattlePassBuyTokenData() {
  return Get<EventDatabase>().Get<BattlePassBuyTokenDatabase>("BattlePass/BattlePassBuyTokenDatabase");
}
BattlePassQuestDataBase& GameContainer::GetBattlePassQuestDataBase() {
  return Get<EventDatabase>().Get<BattlePassQuestDataBase>("BattlePass/BattlePassQuestDataBase");
}
OnlineTimeQuestData& GameContainer::GetOnlineTimeQuestDataBase() {
  return Get<EventDatabase>().Get<OnlineTimeQuestData>();
}

const DefensiveModeMapData* GameContainer::GetMapDefensiveData(int mapId) {
  return Get<DefendModeDataBase>().GetMap(mapId);
}
const TournamentDatabase& GameContainer::GetTournamentData() {
  return GetResource<TournamentDatabase>("CSV/Tournament/TournamentDatabase");
}
const TournamentMapData* GameContainer::GetTournamentMapData(int tournamentMapId) {
  return Get<TournamentDataContainer>().GetMap(tournamentMapId);
}
const TournamentGoldDropData& GameContainer::GetTournamentGoldDropData(int tournamentMapId) {
  return Get<TournamentDataContainer>().GetMapGoldDrop(tournamentMapId);
}

}  // namespace Drevan
