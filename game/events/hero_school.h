#pragma once

#include "game/core/ui/badge_ui.h"
#include "game/events/common/day_quests.h"
#include "game/events/common/event_window.h"
#include "game/quests/event_books.h"
#include "game/quests/quest_manager.h"
#include "game/screens/events.h"

// Hero School: the lunch box, the homework, and the Milestone Road that both of them pave. It lasts some days from the
// first look of each player.
namespace Drevan {

std::string HeroSchoolRules();

class HeroAcademyWindowController : public EventWindowWith<HeroAcademyWindowProperties> {
 public:
  std::int64_t SecondsLeft() const override;

 protected:
  bool StaysOpen() const override { return true; }  // the road does
};
COMPONENT_OF(HeroAcademyWindowController, EventWindow)

// Something can be claimed in a book.
template <class Book>
class BookPrompt : public BadgeUI {
 protected:
  BadgeLook Look() override {
    const auto* book = QuestManager::Instance().GetQuest<Book>();
    return {.dot = book && book->CheckCanReceive()};
  }
};
class HeroAcademyCheckinPrompt : public BookPrompt<HeroAcademyCheckinEvent> {};
COMPONENT_OF(HeroAcademyCheckinPrompt, BadgeUI)
class HeroChallengePrompt : public BookPrompt<HeroChallengeQuestEvent> {};
COMPONENT_OF(HeroChallengePrompt, BadgeUI)

// --- the lunch box: one more gift for each day with a visit

class ItemQuestHeroAcademyCheckin : public WaitingQuestRow {
 public:
  Engine::Ref<TimeRemainUi> txtTimeCountDown;

 protected:
  void ShowState(const QuestItem& quest) override;
};
COMPONENT_OF(ItemQuestHeroAcademyCheckin, WaitingQuestRow, txtTimeCountDown)

class HeroAcademyCheckInContainer : public EventQuestPage {
 public:
  void ShowContainer() override;

 protected:
  QuestItems Quests() const override { return QuestManager::Instance().QuestsOf<HeroAcademyCheckinEvent>(); }
  bool IsSorted() const override { return false; }
  std::string Rules() const override { return HeroSchoolRules(); }
  const char* Source() const override { return "hero_academy_checkin"; }
};
COMPONENT_OF(HeroAcademyCheckInContainer, EventQuestPage)

// --- the homework: each day opens some more

class ItemQuestHeroChallenge : public EventQuestRow {
 protected:
  std::string Title(const QuestItem& quest) const override;
};
COMPONENT_OF(ItemQuestHeroChallenge, EventQuestRow)

class HeroChallengeContainer : public DayQuestPage {
 public:
  DayByDayQuests& State() const override;
  const DayByDayBook* Book() const override { return QuestManager::Instance().GetQuest<HeroChallengeQuestEvent>(); }

 protected:
  std::string Rules() const override { return HeroSchoolRules(); }
  const char* Source() const override { return "hero_challenge"; }
};
COMPONENT_OF(HeroChallengeContainer, DayQuestPage)

}  // namespace Drevan
