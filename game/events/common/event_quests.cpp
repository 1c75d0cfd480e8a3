#include "game/events/common/event_quests.h"

#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/achievement.h"
#include "game/localization_catalogue/currency_type.h"
#include "game/localization_catalogue/playable_mode.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/quest.h"
#include "game/localization_catalogue/r.h"
#include "game/localization_catalogue/stages.h"
#include "game/localization_catalogue/worldmap.h"
#include "game/profile/events/claim.h"
#include "game/quests/quest_book.h"
#include "game/screens/notices.h"

namespace Drevan {

namespace {

// Those that say only how often.
struct Counted {
  TargetType target;
  TextKey text;
};
constexpr Counted counted[] = {
    {TargetType::Login, L::quest::quest_online_login_x_times},
    {TargetType::SummonSpell, L::quest::quest_summon_spell_normal_x_times},
    {TargetType::SummonSpellPremium, L::quest::quest_summon_spell_premium_x_times},
    {TargetType::SummonRunePremium, L::quest::quest_summon_rune_premium_x_times},
    {TargetType::UseAnySpell, L::quest::quest_daily_1},
    {TargetType::AnySpellUpgrade, L::quest::quest_daily_9},
    {TargetType::UseSkillAnyHero, L::quest::quest_daily_6},
    {TargetType::GachaSpell, L::quest::quest_gacha_spell_x_times},
    {TargetType::GachaRune, L::quest::quest_gacha_rune_x_times},
    {TargetType::AnyRune, L::quest::quest_use_rune_x_times},
    {TargetType::IAP, L::quest::quest_count_iap},
    {TargetType::PlayTournament, L::quest::quest_play_tournament_x_times},
    {TargetType::WatchVideo, L::quest::quest_count_watch_video_x_times},
    {TargetType::ArcherKill, L::achievement::achievement_13},
    {TargetType::GolemKill, L::achievement::achievement_14},
    {TargetType::MagicKill, L::achievement::achievement_15},
    {TargetType::BarrackKill, L::achievement::achievement_16},
    {TargetType::KillAnyEnemy, L::achievement::achievement_34},
    {TargetType::AnyMapNormal, L::quest::quest_daily_2},
    {TargetType::AnyMapNightmare, L::quest::quest_daily_3},
    {TargetType::CompleteNormalWithXHeros, L::quest::quest_bp_19},
    {TargetType::CompleteNightmareWithXHeros, L::quest::quest_bp_33},
};

}  // namespace

std::string EventQuestTitle(const QuestItem& quest) {
  using enum TargetType;
  using Ultilities::GetNameHero;
  namespace Text = L::quest;
  const int need = quest.questLocalData.infoQuests.empty() ? 0 : quest.questLocalData.infoQuests.front().numberRequire;
  auto named = [&](std::size_t place) { return place < quest.victim.size() ? quest.victim[place] : 0; };
  auto inMode = [&](const std::string& mode) { return Text::quest_online_x_second_in_mode_y(mode, need / 60); };
  auto enemy = [&] { return R::enemy::GetNameEnemy(named(0)); };
  if (const auto* same = std::ranges::find(counted, quest.targetType, &Counted::target); same != std::end(counted))
    return same->text(need);
  switch (quest.targetType) {
    case AllDailyQuest:
      return need > 1 ? L::achievement::achievement_32(need) : Text::quest_complete_all_daily_quest();
    case Gem:
      return Text::quest_spend_x_with_currency_y(need, L::currency_type::currency_0());
    case Crystal:
      return Text::quest_spend_x_with_currency_y(need, L::currency_type::currency_1());
    case KillEnemy:
      return Text::quest_kill_x_enemy_y(need, enemy());
    case KillEnemyByHero:
      return Text::quest_hero_x_kill_y(GetNameHero(named(0)), need);
    case KillAnyEnemyInWorld:
      return named(0) ? Text::quest_bp_32(need) : Text::quest_bp_31(need);
    case KillBossAtStage:
      return named(1) ? Text::quest_bp_34_35(enemy(), named(2) + 1)
                      : Text::quest_kill_enemy_x_at_stage_y(enemy(), named(2) + 1);
    case Complete3StarNormal:
      return named(0) < 0 ? Text::quest_complete_any_map_normal_with_3star(need)
                          : Text::quest_bp_30(named(1) + 1, named(0) + 1);
    case Complete3StarNightmare:
      return named(0) < 0 ? Text::quest_complete_any_map_nightmare_with_3star(need)
                          : Text::quest_bp_29(named(1) + 1, named(0) + 1);
    case Complete3StarNormalWithHero:
      return Text::quest_event_new_hero(GetNameHero(named(quest.victim.size() > 1 ? 1 : 0)), need);
    case UseTargetSpell:
      return named(1) == 2 ? Text::quest_bp_22_23_24(Ultilities::GetNameSpell(named(0)), need)
                           : Text::quest_bp_20_21(Ultilities::GetNameSpell(named(0)), need);
    case OnlineInGame:
      return Text::quest_online_x_minutes(named(0));
    case OnlineViralEvent:
      return Text::quest_online_x_minutes(need / 60);
    case OnlineEventInCampaign:
      return inMode(L::worldmap::name_mode_campaign());
    case OnlineEventInTournament:
      return inMode(L::worldmap::name_tournament());
    case OnlineEventInHeroDefend:
      return inMode(L::playable_mode::hero_defense_name_txt());
    case CompleteSevenDaysQuest:
      return Text::quest_event_7_days_mission();
    default:
      return "Unavailable";
  }
}

void WaitingQuestRow::ShowState(const QuestItem& quest) {
  EventQuestRow::ShowState(quest);
  btnDisable->Object().SetActive(!quest.IsComplete());
}

void EventQuestPage::OnCreate() {
  QuestPage::OnCreate();
  btnInfo->onClick.Add(this,
                       [this] { Open(ScreenIds::popup_info, {.title = L::popup::notice_txt(), .content = Rules()}); });
}

std::vector<Reward> EventQuestPage::Claim(const QuestItems& list) {
  return GrantEventRewards(QuestBook::Collect(list), Source(),
                           list.size() == 1 ? std::to_string(list.front()->questId) : "");
}

}  // namespace Drevan
