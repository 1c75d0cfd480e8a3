#pragma once

namespace Drevan {

// Takes the player from wherever he is to where something can be done, or says why he can't go there yet. Stages open
// through the home screen, as after a battle.
class DirectionGoTo {
 public:
  static void GotoProfile();
  static void GotoGacha(int tabId);  // 0 spells, 1 runes
  static void GotoHeroRoom() { GotoHeroRoomFlowHero(1001); }
  static void GotoHeroRoomFlowHero(int heroId);
  static void GotoSpellHeroRoom(int heroId = 1001);
  static void GotoRuneHeroRoom(int heroId = 1001);
  static void GotoUpgradeSpell();
  static void GotoUpgradeTower();
  static void GotoCheckinDaily();
  static void GotoDailyQuest();
  static void GotoWatchVideo();
  static void GotoAchievements();
  static void GoToShop();
  static void GoToShopSubscription();
  static void GoToShopTournament();
  static void GotoBuyNow();
  static void GoToGloryRoad();
  static void GoToNewHeroEvent();
  static void GoToTournament();

  // A stage below 0 stands for the one where the player goes on.
  static void GotoNormalCampaign(int stageTarget);
  static void GotoNighmareCampaign(int stageTarget);
  static void GotoNormalCampaignInWorld(int worldId, int stageTarget);
  static void GotoNighmareCampaignInWorld(int worldId, int stageTarget);
  static void GoToCampaignKillBoss(int worldId, int stageTarget, int modeId);
  static void GotoMapHaveBoss(int bossId);
  static void GotoCampaignHasEnemyTarget(int enemyId);  // the stage with most of them
};

}  // namespace Drevan
