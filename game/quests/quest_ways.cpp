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

using Quest = const QuestItem&;
using To = DirectionGoTo;

int Named(Quest quest, std::size_t place) { return place < quest.victim.size() ? quest.victim[place] : -1; }

void Normal(Quest) { To::GotoNormalCampaign(-1); }
void NormalStage(Quest quest) {
  if (quest.victim.size() > 1) return To::GotoNormalCampaignInWorld(Named(quest, 0), Named(quest, 1));
  To::GotoNormalCampaign(Named(quest, 0));
}
void Nightmare(Quest) { To::GotoNighmareCampaign(-1); }
void NightmareStage(Quest quest) {
  if (quest.victim.size() > 1) return To::GotoNighmareCampaignInWorld(Named(quest, 0), Named(quest, 1));
  To::GotoNighmareCampaign(Named(quest, 0));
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
void WithHero(Quest quest) {
  if (!GoToHero(Named(quest, 0))) To::GotoNormalCampaign(-1);
}
// The hero alone, or a stage and the hero.
template <void (*go)(int stage)>
void StageWithHero(Quest quest) {
  const bool hasStage = quest.victim.size() > 1;
  if (!GoToHero(Named(quest, hasStage))) go(hasStage ? Named(quest, 0) : -1);
}
int HeroOr1001(Quest quest, std::size_t place) { return std::max(Named(quest, place), 1001); }

void Stars(Quest quest) { Named(quest, 0) == MoneyType::GoldStar ? Nightmare(quest) : Normal(quest); }

struct Row {
  const char* screen;
  void (*go)(Quest);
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
      {S::campaign_info, WithHero, {UseSkillAnyHero, UseSkillHero, Hero, KillEnemyByHero}},
      {S::campaign_info, NormalStage, {AnyMapNormal, Complete3StarNormal}},
      {S::campaign_info, StageWithHero<To::GotoNormalCampaign>, {Complete3StarNormalWithHero}},
      {S::campaign_info, Nightmare, {MapCampaignNightmare, CompleteNightmareWithXHeros}},
      {S::campaign_info, NightmareStage, {AnyMapNightmare, Complete3StarNightmare}},
      {S::campaign_info, StageWithHero<To::GotoNighmareCampaign>, {Complete3StarNightmareWithHero}},
      {S::campaign_info, Stars, {EarnStar}},
      {S::campaign_info, [](Quest quest) { To::GotoMapHaveBoss(Named(quest, 0)); }, {KillBoss}},
      {S::campaign_info, [](Quest quest) { To::GotoCampaignHasEnemyTarget(Named(quest, 0)); }, {KillEnemy}},
      {S::campaign_info,
       [](Quest quest) { To::GoToCampaignKillBoss(Named(quest, 1), Named(quest, 2), Named(quest, 3)); },
       {KillBossAtStage}},
      {S::tournament_lobby, [](Quest) { To::GoToTournament(); }, {PlayTournament, ReacheRankTournament}},
      {S::gacha_scene, [](Quest) { To::GotoGacha(0); }, {SummonSpell, SummonSpellPremium, NormalSpell, GachaSpell}},
      {S::gacha_scene, [](Quest) { To::GotoGacha(1); }, {SummonRune, SummonRunePremium, TypeRune, GachaRune}},
      {S::hero_room_scene, [](Quest) { To::GotoHeroRoom(); }, {AnyHero, AnyHeroUpgrade, AnyHeroUpgradeMax}},
      {S::hero_room_scene, [](Quest quest) { To::GotoHeroRoomFlowHero(HeroOr1001(quest, 1)); }, {UpgradeHero}},
      {S::hero_room_scene, [](Quest) { To::GotoUpgradeSpell(); }, {AnySpellUpgrade, AnySpellLevel, SpellLevelMax}},
      {S::hero_room_scene, [](Quest) { To::GotoSpellHeroRoom(); }, {EquipSpell}},
      {S::hero_room_scene, [](Quest quest) { To::GotoSpellHeroRoom(HeroOr1001(quest, 0)); }, {EquipSpellForHero}},
      {S::hero_room_scene, [](Quest quest) { To::GotoRuneHeroRoom(HeroOr1001(quest, 0)); }, {EquipRuneForHero}},
      {S::hero_room_scene, [](Quest) { To::GotoRuneHeroRoom(); }, {AnyRune, RuneLevelMax, Set6Rune, Dismantle}},
      {S::tower_upgrade_system, [](Quest) { To::GotoUpgradeTower(); }, {AnyTower, SpendSliverStar, SpendGoldStar}},
      {S::quest_scene, [](Quest) { To::GotoDailyQuest(); }, {DailyQuest, AllDailyQuest}},
      {S::popup_profile, [](Quest) { To::GotoProfile(); }, {SaveLoad, JoinFanpage}},
      {S::daily_reward, [](Quest) { To::GotoCheckinDaily(); }, {CheckinDaily}},
      {S::rewarded_ads, [](Quest) { To::GotoWatchVideo(); }, {WatchVideo}},
      {S::shop_scene, [](Quest) { To::GoToShop(); }, {IAP}},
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
