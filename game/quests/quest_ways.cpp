#include "game/quests/quest_ways.h"

#include "game/core/ui/ui_frame.h"
#include "game/menu/direction_go_to.h"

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
       {MapCampaignNormal, UseAnySpell, UseTargetSpell, UseSkillAnyHero, UseSkillHero, Hero, KillAnyEnemy, ArcherKill,
        MagicKill, GolemKill, BarrackKill, KillEnemyByHero, Complete3StarNormalWithHero}},
      {S::campaign_info, NormalStage, {AnyMapNormal, Complete3StarNormal, CompleteNormalWithXHeros}},
      {S::campaign_info, Nightmare, {MapCampaignNightmare}},
      {S::campaign_info,
       NightmareStage,
       {AnyMapNightmare, Complete3StarNightmare, Complete3StarNightmareWithHero, CompleteNightmareWithXHeros}},
      {S::campaign_info, Stars, {EarnStar}},
      {S::campaign_info, [](Quest quest) { To::GotoMapHaveBoss(Named(quest, 0)); }, {KillBoss}},
      {S::campaign_info, [](Quest quest) { To::GotoCampaignHasEnemyTarget(Named(quest, 0)); }, {KillEnemy}},
      {S::campaign_info,
       [](Quest quest) { To::GoToCampaignKillBoss(Named(quest, 1), Named(quest, 2), Named(quest, 3)); },
       {KillBossAtStage}},
      {S::tournament_lobby, [](Quest) { To::GoToTournament(); }, {PlayTournament, ReacheRankTournament}},
      {S::gacha_scene, [](Quest) { To::GotoGacha(0); }, {SummonSpell, SummonSpellPremium, NormalSpell, GachaSpell}},
      {S::gacha_scene, [](Quest) { To::GotoGacha(1); }, {SummonRune, SummonRunePremium, TypeRune, GachaRune}},
      {S::hero_room_scene,
       [](Quest) { To::GotoHeroRoom(); },
       {AnyHero, AnyHeroUpgrade, AnyHeroUpgradeMax, UpgradeHero}},
      {S::hero_room_scene, [](Quest) { To::GotoUpgradeSpell(); }, {AnySpellUpgrade, AnySpellLevel, SpellLevelMax}},
      {S::hero_room_scene, [](Quest) { To::GotoSpellHeroRoom(); }, {EquipSpell, EquipSpellForHero}},
      {S::hero_room_scene,
       [](Quest) { To::GotoRuneHeroRoom(); },
       {AnyRune, RuneLevelMax, EquipRuneForHero, Set6Rune, Dismantle}},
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
