#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>

#include "game/battle/flow/battle_reports.h"
#include "game/core/ports/online.h"

namespace Drevan {

// One value of a report. Numbered names are written out: "hero_1".
struct ReportValue {
  ReportValue(std::string name, std::int64_t value) : name(std::move(name)), value(value) {}
  ReportValue(std::string name, int value) : ReportValue(std::move(name), std::int64_t(value)) {}
  ReportValue(std::string name, double value) : name(std::move(name)), value(value) {}
  ReportValue(std::string name, std::string value) : name(std::move(name)), value(std::move(value)) {}

  std::string name;
  std::variant<std::int64_t, double, std::string> value;
};
using ReportValues = std::vector<ReportValue>;

// Tells the analytics service what players do. Nobody waits for it, and no failure reaches the caller.
class FirebaseLogic : public Analytics, public BattleReports {
 public:
  // Some reports may leave before the service is known to work.
  enum class Gate { Any, Ready };

  static FirebaseLogic& Instance();
  void Init(bool isDebug);  // in debug mode nothing leaves
  void Restart() { *this = FirebaseLogic(); }

  void SetPlayerId();
  void LogEvent(const char* name, const ReportValues& values, Gate gate = Gate::Any, bool isShownInDebug = false);
  void LogEvent(const char* event, const std::string& category, const std::string& name);
  static void FakeCampaignLevelDesign(int id);                     // in place of what the makers have set
  const std::string& PushToken() const { return _firebaseToken; }  // empty until the device has told it

  // Reports of rooms that know more of it than the ports do.
  void DefenseModeStart(const std::string& battleId, const std::string& dfpId, const std::vector<int>& listHero);
  void DefenseModeEnd(const std::string& battleId, const std::string& waveCount, const std::string& remainingGolds);
  void DefenseModeBuffEarn(const std::string& battleId, const std::string& waveCount, const std::string& buffId,
                           const std::string& buffNumber);
  void StartATournamentGame(const std::vector<int>& listHero, int bandSpellId, int nerfHeroId, int bandTowerId,
                            int statBuffId, int nerfStatId);
  void EndATournamentGame(int scored, int waveSurvived, int tournamentMapId, int previousRank, int remainingGold,
                          double playDuration, const std::map<int, int>& builtTowers);

  // Analytics
  void SetIapCount(const std::string& numberPackages) override { SetProperty("iap_count", numberPackages); }
  void SetRevenue(const std::string& totalRevenue) override { SetProperty("iap_revenue", totalRevenue); }
  void PurchaseClick(const std::string& productId) override;
  void AdClick(const std::string& source, const std::string& sourceId) override;
  void AdReward(const std::string& source, const std::string& sourceId) override;
  void LogWatchAds(const std::string& itemId, const std::string& sourceId) override;
  void TrackAdsImpression(double revenue, const std::string& placement) override;
  void SpellLevelUp(int spellId, int level) override;
  void LogResource(const std::string& itemCategory, const std::string& itemBranch, const std::string& itemId,
                   const std::string& itemName, float value, float valueRemaining, const std::string& source,
                   const std::string& sourceId, bool isPurchase) override;
  void SetCurrency(int moneyType, std::int64_t value) override;
  void SetRemainingGem(const std::string& gem) override { SetProperty("remaining_gem", gem); }
  void SetRemainingCrystal(const std::string& crystal) override { SetProperty("remaining_crystal", crystal); }
  void LogHeroStatChange(int heroId) override;
  void PassTutorial(int stepId, const std::string& stepName) override;
  void TapToStart() override;
  void ButtonClick(const std::string& category, const std::string& name, int id) override;
  void SetStageStart(int campaignId, const std::vector<int>& heroList) override;
  int GetIapDataId() override;
  int GetCampaignLevelDesignDataId() override;

  // BattleReports
  void WaveEnd(int stage, int wave, std::int64_t lives, int spells) override;
  void LogGoldInGame(std::int64_t value, const char* source, int sourceId, int stage, int wave) override;
  void StageTowerSell(int map, int wave, int tower, TowerReport::Levels levels) override;
  void SetMaxCampaign(int stage) override;
  void CompleteStageEvent(int stage) override;
  void WinCampaign3StarEvent(int before) override;
  void WinCampaignAnyStarEvent(int before) override;
  void LoseCampaignEvent(int before) override;
  void SetStageEnd(Stage stage, int lastWave, std::int64_t lives, int star, std::int64_t gold, int objectsUsed,
                   int spellsUsed) override;
  void StageSpell(Stage stage, int spell, int level, int count, int hero) override;
  void SetStageTower(Stage stage, int tower, int level, int skill1, int skill2) override;
  void SetStageHero(Stage stage, int hero, int skills, int revivals, int moves) override;
  void SetCallWave(int stage, int earlyWaves) override;

 private:
  void SetProperty(const char* name, const std::string& value);
  void StartRemoteConfig();
  void TrackingOnlineTime();
  int RemoteNumber(const char* name, const char* log);

  std::map<std::string, int> loggedNumbers;  // they are asked for often
  bool Initialized = false, _isDebugMode = false;
  std::string _firebaseToken;
};

}  // namespace Drevan
