#pragma once

#include "engine/base/name.h"
#include "engine/base/signal.h"
#include "game/core/resource_type.h"

namespace Drevan {

// The name of an event as a constant: costs nothing before it is used, and nothing to look up after.
class EventName {
 public:
  constexpr EventName(const char* text) : text(text) {}
  operator Engine::Name() const { return name ? name : name = text; }

 private:
  const char* text;
  mutable Engine::Name name;
};

// The events that the game's rooms tell each other. They carry nothing, but for:
//   text           ShortNoti (the toast)
//   Vec3           OnTargetDone, OnRallyDone, OnSpellSelectTarget, OnSelectHeroOnMap: the chosen place
//   int            OnEnemyDie (the enemy's id), OnReachedOnlineInGame (minutes), and most that name a hero, a stage, a
//                  tab or an amount
//   float          OnReachedOnlineViralEvent (seconds)
//   bool           OnEndGame; DAILY_CHECKIN, VIEW_AD_VIDEO: whether to show a notice
//   vector<int>    OnEnemyKill {killed, killer}, OnSummon, OnEarnStarCampaign, OnSpendResource {money, amount}
// Two fields with one text are one event.
struct GamePlayEvent {
  // A balance now has this value; so much was added or taken away.
  static Engine::Name OnMoneyChange(ResourceType type, int moneyType);
  static Engine::Name OnAddMoney(ResourceType type, int moneyType);
  static Engine::Name OnSubMoney(ResourceType type, int moneyType);

  // Not an event by name: runs before a wave that was called starts.
  static Engine::Signal<>& onCallWaveSpecial();

  // clang-format off
#define NAMED_EVENT(field, text) inline static constinit const EventName field{text};
#define EVENT(field) NAMED_EVENT(field, #field)
  NAMED_EVENT(StartInitAppsflyer, "OnStartInitAppsflyer") EVENT(ShortNoti) EVENT(CloseLoading) EVENT(UIStateChanged)
  EVENT(SelectingHero) EVENT(OnTargetDone) EVENT(OnTargetFail) EVENT(OnRallyDone)
  NAMED_EVENT(OnSpellSelectTarget, "OnRallyDone") EVENT(WatchAdsShopGem) EVENT(WatchAdsShopCrystal)
  EVENT(OnResetShopUi) EVENT(CheckTriggerTutorial67) EVENT(OnClearMap) EVENT(OnConfirmCallWave) EVENT(OnStartGame)
  EVENT(OnCallWaveFromShip) EVENT(OnEnemyDie) EVENT(OnEndSpawn) EVENT(OnEndGame) EVENT(OnCheckEndGame)
  NAMED_EVENT(OnStopIgnoreTarget, "OnStopCloak") NAMED_EVENT(OnChangeNameSuccess, "ChangeNameSuccess")
  NAMED_EVENT(OnChangeAvatarSuccess, "ChangeAvatarSuccess")
  NAMED_EVENT(OnChangeLanggueSuccess, "ChangeLanggueSuccess") NAMED_EVENT(onHeroDeSpawn, "OnHeroDeSpawn")
  NAMED_EVENT(onHeroRevive, "OnHeroRevive") EVENT(OnHeroSelectChange) EVENT(OnHeroUnlocked) EVENT(OnHeroLevelUp)
  EVENT(OnUpgradeSkillHero) EVENT(OnFirstNotifySkinHero) EVENT(OnUnlockSkinHero) EVENT(OnResetAllSkill)
  EVENT(OnRefreshHeroRoom) EVENT(OnRefreshSpell) EVENT(OnRefreshRune) EVENT(OnEnhanceRune) EVENT(OnEquipRune)
  EVENT(OnSummonNewRune) EVENT(OnRuneLevelMax) EVENT(OnDismantleRune) EVENT(OnRemoveSpell) EVENT(OnUpdateBadge)
  EVENT(OnUpdateRangeAttack) NAMED_EVENT(OnLoginSuccess, "LoginSuccess") EVENT(OnReInitIap) EVENT(OnUpdateSaleBundle)
  EVENT(OnFocusTabShop) EVENT(OnRefreshSpellGacha) EVENT(OnRefreshRuneGacha) EVENT(OnConvertFragmentSpell)
  EVENT(OnLoadDataSuccess) EVENT(OnPlayerBan) EVENT(OnGameVictory) EVENT(OnSelectHeroOnMap)
  EVENT(OnCompleteDailyQuest) EVENT(OnCompleteAllDailyQuest) EVENT(OnClaimFinalRewardsActivePoint)
  EVENT(OnClaimCheckinDaily) EVENT(OnSaveData) EVENT(OnClickSaveData) EVENT(OnSpellUpgrade) EVENT(OnSummon)
  EVENT(OnUseSpell) EVENT(OnGameStart) EVENT(OnPlayCampaign) EVENT(OnHeroUseActiveSkill) EVENT(OnEnemyKill)
  EVENT(CheckTriggerCallHero) EVENT(CalledHeroWatchAds) EVENT(OnEarnStarCampaign) EVENT(OnSpentStarCampaign)
  EVENT(OnGachaSpell) EVENT(OnEarnSpell) EVENT(OnEquipSpell) EVENT(OnSpendResource) EVENT(OnJointFanpage)
  EVENT(OnGachaRune) EVENT(OnMapComplete) EVENT(OnWatchVideo) EVENT(OnIAP) EVENT(OnPlayTournament)
  EVENT(OnReacheRankTournament) EVENT(OnReachedOnlineInGame) EVENT(OnReachedOnlineViralEvent)
  EVENT(OnReachedOnlineInCampaign) EVENT(OnReachedOnlineInTournament) EVENT(OnReachedOnlineInHeroDefend)
  EVENT(OnUpdateViralOnlineEvent) EVENT(OnEventIAPPoolClaim) EVENT(OnRepaintEventExchange)
  EVENT(OnRepaintEventLuckyWheel) EVENT(OnResetHeroesTrialSkin) EVENT(OnUpdateHeroesTrialSkin)
  EVENT(OnGetAllDataFromServer) EVENT(OnClaimQuestSevenDays) EVENT(OnUpdateEventSevenDays)
  EVENT(OnNewSeasonTournament) EVENT(OnUpdateHeroSkin)

  NAMED_EVENT(DAILY_CHECKIN, "DailyCheckin") NAMED_EVENT(VIEW_AD_VIDEO, "ViewAdVideo")
  NAMED_EVENT(FIRST_PURCHASE_CLAIMED, "FirstPurchase") NAMED_EVENT(CLICK_COMMUNITY, "ClickCommunity")
  NAMED_EVENT(ON_SPELL_INIT_READY, "OnSpellInitReady") EVENT(OnRepaintGloryRoad) EVENT(OnRepaintBattlePass)
  EVENT(OnClaimPremiumBattlePass) EVENT(OnCheckFinishBattlePass) EVENT(OnApplicationQuit)
  EVENT(OnRefreshFormationDefense) EVENT(OnRefreshDefensePoint) EVENT(OnHealthPointDFPUpdate)
  EVENT(OnNewSeasonHeroDefense) EVENT(OnChangeHeroBuffTournament) EVENT(OnClaimRewardTournament) EVENT(OnNewDay)
  EVENT(OnHomeUpdate) EVENT(OnCheckVersionSuccess) EVENT(OnChangeWorld) EVENT(OnHeroRentTimeout)
  EVENT(OnUpDateUISubscription) EVENT(OnUpgradeHeroBox) EVENT(OnClickSkipQuest)
  EVENT(OnClickClaimUpcomingHeroProgress) EVENT(OnRepaintUpcomingHeroQuest) EVENT(OnChangeHeroRent)
  EVENT(OnBackEncyclopedia) EVENT(OnPurseChange)
#undef EVENT
#undef NAMED_EVENT
  // clang-format on
};

}  // namespace Drevan
