#include "game/quests/quest_ways.h"

#include "game/core/ui/ui_frame.h"
#include "game/menu/direction_go_to.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

namespace {

using AnyQuest = const QuestItem&;
using To = DirectionGoTo;

int VictimAt(AnyQuest quest, std::size_t place) { return place < quest.victim.size() ? quest.victim[place] : -1; }

void Normal(AnyQuest) { To::GotoNormalCampaign(-1); }
void NormalStage(AnyQuest quest) {
  if (quest.victim.size() > 1) return To::GotoNormalCampaignInWorld(VictimAt(quest, 0), VictimAt(quest, 1));
  To::GotoNormalCampaign(VictimAt(quest, 0));
}
void Nightmare(AnyQuest) { To::GotoNighmareCampaign(-1); }
void NightmareStage(AnyQuest quest) {
  if (quest.victim.size() > 1) return To::GotoNighmareCampaignInWorld(VictimAt(quest, 0), VictimAt(quest, 1));
  To::GotoNighmareCampaign(VictimAt(quest, 0));
}
// Heroes are looked for where they can be had, unless they are with the player.
bool GoToHero(int heroId) {
  const UserData& user = UserData::Instance();
  if (heroId < 1 || user.userHeroData->CheckHeroUnlocked(heroId)) return false;
  UpcomingHeroEventUserData& event = user.userEventData->Get<UpcomingHeroEventUserData>();
  if (heroId == UpcomingHeroEventUserData::GuestId && event.IsGuestWaiting()) return To::GoToNewHeroEvent(), true;
  if (user.campaignData->CheckHeroRent(heroId)) return false;
  return To::GotoHeroRoomFlowHero(heroId), true;
}
void ToHero(AnyQuest quest) {
  if (!GoToHero(VictimAt(quest, 0))) To::GotoNormalCampaign(-1);
}
// The hero alone, or a stage and the hero.
template <void (*go)(int stage)>
void ToStageOrHero(AnyQuest quest) {
  const bool hasStage = quest.victim.size() > 1;
  if (!GoToHero(VictimAt(quest, hasStage))) go(hasStage ? VictimAt(quest, 0) : -1);
}
int HeroOr1001(AnyQuest quest, std::size_t place) { return std::max(VictimAt(quest, place), 1001); }

void Stars(AnyQuest quest) { VictimAt(quest, 0) == MoneyType::GoldStar ? Nightmare(quest) : Normal(quest); }

struct Row {
  const char* screen;
  void (*go)(AnyQuest);
  std::initializer_list<TargetType> targets;
};

const QuestWay* Find(TargetType target) {
  using enum TargetType;
  using S = ScreenIds;
  static const Row rows[] = {
      {S::campaign_info,
       Normal,
       {MapCampaignNormal, UseAnySpell, UseTargetSpell, KillAnyEnemy, ArcherKill, MagicKill, GolemKill, BarrackKill,
        CompleteNormalWithXHeros}},
      {S::campaign_info, ToHero, {UseSkillAnyHero, UseSkillHero, Hero, KillEnemyByHero}},
      {S::campaign_info, NormalStage, {AnyMapNormal, Complete3StarNormal}},
      {S::campaign_info, ToStageOrHero<To::GotoNormalCampaign>, {Complete3StarNormalWithHero}},
      {S::campaign_info, Nightmare, {MapCampaignNightmare, CompleteNightmareWithXHeros}},
      {S::campaign_info, NightmareStage, {AnyMapNightmare, Complete3StarNightmare}},
      {S::campaign_info, ToStageOrHero<To::GotoNighmareCampaign>, {Complete3StarNightmareWithHero}},
      {S::campaign_info, Stars, {EarnStar}},
      {S::campaign_info, [](AnyQuest quest) { To::GotoMapHaveBoss(VictimAt(quest, 0)); }, {KillBoss}},
      {S::campaign_info, [](AnyQuest quest) { To::GotoCampaignHasEnemyTarget(VictimAt(quest, 0)); }, {KillEnemy}},
      {S::campaign_info,
       [](AnyQuest quest) { To::GoToCampaignKillBoss(VictimAt(quest, 1), VictimAt(quest, 2), VictimAt(quest, 3)); },
       {KillBossAtStage}},
      {S::tournament_lobby, [](AnyQuest) { To::GoToTournament(); }, {PlayTournament, ReacheRankTournament}},
      {S::gacha_scene, [](AnyQuest) { To::GotoGacha(0); }, {SummonSpell, SummonSpellPremium, NormalSpell, GachaSpell}},
      {S::gacha_scene, [](AnyQuest) { To::GotoGacha(1); }, {SummonRune, SummonRunePremium, TypeRune, GachaRune}},
      {S::hero_room_scene, [](AnyQuest) { To::GotoHeroRoom(); }, {AnyHero, AnyHeroUpgrade, AnyHeroUpgradeMax}},
      {S::hero_room_scene, [](AnyQuest quest) { To::GotoHeroRoomFlowHero(HeroOr1001(quest, 1)); }, {UpgradeHero}},
      {S::hero_room_scene, [](AnyQuest) { To::GotoUpgradeSpell(); }, {AnySpellUpgrade, AnySpellLevel, SpellLevelMax}},
      {S::hero_room_scene, [](AnyQuest) { To::GotoSpellHeroRoom(); }, {EquipSpell}},
      {S::hero_room_scene, [](AnyQuest quest) { To::GotoSpellHeroRoom(HeroOr1001(quest, 0)); }, {EquipSpellForHero}},
      {S::hero_room_scene, [](AnyQuest quest) { To::GotoRuneHeroRoom(HeroOr1001(quest, 0)); }, {EquipRuneForHero}},
      {S::hero_room_scene, [](AnyQuest) { To::GotoRuneHeroRoom(); }, {AnyRune, RuneLevelMax, Set6Rune, Dismantle}},
      {S::tower_upgrade_system, [](AnyQuest) { To::GotoUpgradeTower(); }, {AnyTower, SpendSliverStar, SpendGoldStar}},
      {S::quest_scene, [](AnyQuest) { To::GotoDailyQuest(); }, {DailyQuest, AllDailyQuest}},
      {S::popup_profile, [](AnyQuest) { To::GotoProfile(); }, {SaveLoad, JoinFanpage}},
      {S::daily_reward, [](AnyQuest) { To::GotoCheckinDaily(); }, {CheckinDaily}},
      {S::rewarded_ads, [](AnyQuest) { To::GotoWatchVideo(); }, {WatchVideo}},
      {S::shop_scene, [](AnyQuest) { To::GoToShop(); }, {IAP}},
  };
  static const std::map<TargetType, QuestWay> ways = [] {
    std::map<TargetType, QuestWay> all;
    for (const Row& row : rows)
      for (TargetType one : row.targets) all[one] = {row.screen, row.go};
    return all;
  }();
  auto found = ways.find(target);
  return found == ways.end() ? nullptr : &found->second;
}

}  // namespace

QuestWay QuestWay::Of(const QuestItem& quest) {
  const QuestWay* way = Find(quest.targetType);
  return way && UIFrame::HasScreen(way->screen) ? *way : QuestWay();
}

}  // namespace Drevan
