#pragma once

#include "game/core/assets/tables.h"
#include "game/core/services/service_container.h"
#include "game/data/campaign.h"

namespace CorvelUtils {
struct CorvelEventCsvDatabase;
}

namespace Drevan {

namespace DailyCheckin {
struct DailyCheckinDatabase;
}
namespace Skin {
struct SkinDatabase;
}
namespace Spell {
struct GetMoreSpellConfig;
}
struct AdRewardDatabase;
struct BattlePassBuyTokenDatabase;
struct BattlePassCondition;
struct BattlePassLevelDatabase;
struct BattlePassQuestDataBase;
struct CommunityRewardDatabase;
struct DefensiveModeMapData;
struct FirstPurchaseRewardDatabase;
struct GloryRoadDatabase;
struct HeroCollection;
struct HeroData;
struct HeroSkillUpgradeData;
struct HeroUnlockConditionData;
struct OfferPackageDatabase;
struct OnlineTimeQuestData;
struct RatingData;
struct RuneDismantleDatabase;
struct TournamentDatabase;
struct TournamentGoldDropData;
struct TournamentMapData;
struct TowerData;
struct TowerRaiseCost;
struct TowerUnlock;
struct TowerUpgradeData;
struct TutorialData;

// The way to all static data: the data services, one for each area, and single tables. All are made or read when they
// are first asked for, and kept. A table that is missing has no rows; what is asked for by an id may be none.
class GameContainer {
 public:
  static GameContainer& Instance();

  template <class T>
  T& Get() {
    T* service = container.Resolve<T>();
    return service ? *service : container.Register(std::make_unique<T>());
  }
  template <class T>
  const T& GetResource(std::string_view path) const {
    return Tables::GetOrEmpty<T>(path);
  }
  template <class T>
  const T& GetTips(std::string_view resourcesName) const {
    return GetResource<T>("CSV/Encyclopedia/" + std::string(resourcesName));
  }

  const TowerData* GetTowerData(int towerId);
  const TowerRaiseCost& GetTowerCost(int towerId);  // fails for a tower without one
  const std::vector<TowerUnlock>& GetTowerUnlocks();
  const TowerUpgradeData& GetTowerUpgradeData();

  const HeroData* GetHeroData(int heroId);
  const HeroCollection& GetHeroCollection();
  const HeroUnlockConditionData& GetHeroUnlockData();
  const HeroSkillUpgradeData& GetHeroSkillUpgrade();
  const Skin::SkinDatabase& GetHeroSkinDatabase();

  const MapCampaignInfo* GetMapData(int campaignId);
  const MapCampaignInfo* GetMapData(int worldId, int mapId, int mode);
  const WorldMapGoldDrop& GetWorldMapGoldDrop(int worldId, int mode);
  int GetWorldMapSize(int worldId);  // how many stages it has
  const MapWatchAdCallHeroData::MapData* GetCallHeroMapData(int worldId, int mapId, int mode);
  const WatchAdCallHeroData& GetHeroesWatchAdsPool();  // those that the battle knows how to play
  const WatchAdsCampaignData& GetWatchAdsCampaignDatabase();
  const WatchAdsAddLifePointData::Data& GetWatchAdsAddLifePointDatabase();

  const Spell::GetMoreSpellConfig& GetMoreSpellDatabase();
  const RuneDismantleDatabase& GetRuneDismantleDatabase();
  const TutorialData& GetTutorialData();
  const AdRewardDatabase& GetAdRewardDatabase();
  const RatingData& GetRatingDatabase();

  const DailyCheckin::DailyCheckinDatabase& GetDailyCheckinDb();
  const std::vector<Reward>& GetPreRegister();
  const FirstPurchaseRewardDatabase& GetFirstPurchaseReward();
  const CommunityRewardDatabase& GetCommunityReward();
  const OfferPackageDatabase& GetOfferPackageDatabase();
  const GloryRoadDatabase& GetGloryRoadData();
  const CorvelUtils::CorvelEventCsvDatabase& GetCorvelEventCsvDatabase();
  // A server may replace the rows of these.
  BattlePassLevelDatabase& GetBattlePassLevelData();
  BattlePassCondition& GetBattlePassConditionData();
  BattlePassBuyTokenDatabase& GetBattlePassBuyTokenData();
  BattlePassQuestDataBase& GetBattlePassQuestDataBase();
  OnlineTimeQuestData& GetOnlineTimeQuestDataBase();

  const DefensiveModeMapData* GetMapDefensiveData(int mapId);
  const TournamentDatabase& GetTournamentData();
  const TournamentMapData* GetTournamentMapData(int tournamentMapId);
  const TournamentGoldDropData& GetTournamentGoldDropData(int tournamentMapId);

 private:
  Corvel::ContextSystem::ServiceContainer container;
  WatchAdCallHeroData pool;
};

}  // namespace Drevan
