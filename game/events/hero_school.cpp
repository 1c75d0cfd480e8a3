#include "game/events/hero_school.h"

#include "game/core/base/text_format.h"
#include "game/localization_catalogue/game_event.h"
#include "game/localization_catalogue/quest.h"
#include "game/localization_catalogue/stages.h"
#include "game/profile/day.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

std::string HeroSchoolRules() {
  return L::game_event::hero_chalenge_rule_txt() + "\n" + L::game_event::glory_road_rule_txt() + "\n \n" +
         L::game_event::medal_redeem_warning_txt();
}

std::int64_t HeroAcademyWindowController::SecondsLeft() const {
  return std::max<std::int64_t>(UserEvents().heroAcademyUserData->TimeRemain(), 0);
}

// The next gift says when it comes.
void ItemQuestHeroAcademyCheckin::ShowState(const QuestItem& quest) {
  WaitingQuestRow::ShowState(quest);
  const auto* book = QuestManager::Instance().GetQuest<HeroAcademyCheckinEvent>();
  const bool isNext = !quest.IsComplete() && book && book->GetIndexNextQuest() == quest.questId;
  txtDisable->Object().SetActive(!isNext);
  txtTimeCountDown->SetActive(isNext);
  if (isNext) txtTimeCountDown->SetTimeRemain(SecondsUntil(NextNewDay()));
}

// Begins with the first gift that isn't eaten yet.
void HeroAcademyCheckInContainer::ShowContainer() {
  EventQuestPage::ShowContainer();
  const auto next = std::ranges::find_if(listQuest, [](const auto& quest) { return !quest->IsReceived(); });
  if (next != listQuest.end()) scroller->JumpTo(int(next - listQuest.begin()));
}

std::string ItemQuestHeroChallenge::Title(const QuestItem& quest) const {
  const int id = std::get<1>(DayByDayBook::GetQuestId(quest.questId)), text = id == 13 ? 2 : id;
  const std::string key = Format("quest_hero_challenge_{0}", text);
  const int need = NeedOf(quest), named = quest.victim.empty() ? 0 : quest.victim.front();
  const TextKey title{"quest", key.c_str()};
  if (text == 2)
    return quest.targetType == TargetType::AnyMapNightmare ? L::quest::quest_daily_3(need)
                                                           : L::quest::quest_daily_2(need);
  const bool namesIt = text == 15 || text < 2 || (text >= 5 && text <= 7);
  return title(namesIt ? named : need);
}

DayByDayQuests& HeroChallengeContainer::State() const { return *UserEvents().heroChallengeUserData; }

}  // namespace Drevan
