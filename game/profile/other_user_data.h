#pragma once

#include "game/profile/day.h"
#include "game/profile/unlock_flow_data.h"

namespace Drevan {

// What was done once for states of older versions, and what is kept for later ones.
struct BackUpData {
  bool isBackedUpStar = false;
  bool isTriggeredPreregister = false;
  bool hasTowerNotices = true;  // they were once marked as shown, and nobody had seen them
  std::string laterParts;       // see LaterParts
  std::string gameVersion;      // that saved last
};
RECORD(BackUpData, isBackedUpStar, isTriggeredPreregister, hasTowerNotices, laterParts, gameVersion)

// What belongs nowhere else: the chests' free draws and adverts, and things shown once. Only SetFirstTimeSelectDaderu
// saves.
class OtherUserData : public DailyReset {
 public:
  // Seconds until a chest is free again.
  std::int64_t GetTimeRemainNormalSpell() const { return TimeRemain(timeCountdownNormalSpell); }
  std::int64_t GetTimeRemainPremiumSpell() const { return TimeRemain(timeCountdownPremiumSpell); }
  std::int64_t GetTimeRemainNormalRune() const { return TimeRemain(timeCountdownNormalRune); }
  std::int64_t GetTimeRemainPremiumRune() const { return TimeRemain(timeCountdownPremiumRune); }

  void AddSpellCanUpgrade(int spellId);
  bool IsSpellCanUpgrade(int spellId) const;
  void RemoveSpellCanUpgrade(int spellId) { std::erase(listSpellCanUpgrades, spellId); }

  // Part of the daily pass, which is run by RunDailyPass alone.
  void SetTimeResetNewDay();

  void SetFirstTimeSelectDaderu();

  std::int64_t timeCountdownNormalSpell = 0, timeCountdownPremiumSpell = 0, timeCountdownNormalRune = 0,
               timeCountdownPremiumRune = 0;
  std::int64_t dayInDoubt = -1, dayBefore = 0;  // for IsClockInDoubt: the last such day, and the one before the present
  int curWatchedNormalSpellAds = 0, curWatchedPremiumSpellAds = 0, curWatchedNormalRuneAds = 0,
      curWatchedPremiumRuneAds = 0;
  bool isShowMoreInfoHero = false;
  std::vector<int> listSpellCanUpgrades;
  std::vector<int> listHeroEquipedSpell;
  int totalRune = 0;  // all runes that there ever were: the next one's serial number
  bool isSelectedDaderu = false;
  std::vector<int> listStageUnlockTower;
  bool isIntroduce3031 = false;
  UnlockRuneData unlockRuneData;
  UnlockSpellData unlockSpellData;

 private:
  static std::int64_t TimeRemain(std::int64_t countdown);
};
RECORD(OtherUserData, timeCountdownNormalSpell, timeCountdownPremiumSpell, timeCountdownNormalRune,
       timeCountdownPremiumRune, curWatchedNormalSpellAds, curWatchedPremiumSpellAds, curWatchedNormalRuneAds,
       curWatchedPremiumRuneAds, isShowMoreInfoHero, listSpellCanUpgrades, listHeroEquipedSpell, totalRune,
       timeResetNewDay, dayInDoubt, dayBefore, isSelectedDaderu, listStageUnlockTower, isIntroduce3031,
       PROPERTY(unlockRuneData), PROPERTY(unlockSpellData))

}  // namespace Drevan
