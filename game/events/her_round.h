#pragma once

#include "game/events/common/day_quests.h"
#include "game/kit/small_widgets.h"
#include "game/quests/daily_bar.h"

// Her Round: each day brings new tasks for Saffi, the Desert's postwoman. They can be skipped, and their stamps open
// the chests of a bar.
namespace Drevan {

class ItemQuestUpcomingHero : public EventQuestRow {
 protected:
  void ShowState(const QuestItem& quest) override;
  void Go(QuestItem& quest) override;  // or skip it
};
COMPONENT_OF(ItemQuestUpcomingHero, EventQuestRow)

// A show doubles what a chest brings.
class UpcomingHeroQuestProgressController : public ChestBar {
 protected:
  std::vector<AchievementDaily> Chests() const override;
  int Points() const override;
  bool IsOpened(const AchievementDaily& chest) const override;
  std::vector<Reward> Open(const AchievementDaily& chest) override { return Open(chest, false); }
  void Claim(const AchievementDaily& chest) override;

 private:
  std::vector<Reward> Open(const AchievementDaily& chest, bool withBonus);
};
COMPONENT_OF(UpcomingHeroQuestProgressController, ChestBar)

class UpcomingHeroQuestContainer : public DayQuestPage {
 public:
  Engine::Ref<TimeCountDownUi> timeCountdown;
  Engine::Ref<UpcomingHeroQuestProgressController> progressUi;

  void OnEnable() override;
  void OnDisable() override;
  void ShowContainer() override;

  DayByDayQuests& State() const override;
  const DayByDayBook* Book() const override;

 protected:
  std::string Rules() const override;
  const char* Source() const override { return "new_hero_mission"; }
  void Refresh() override;
};
COMPONENT_OF(UpcomingHeroQuestContainer, DayQuestPage, timeCountdown, progressUi)

}  // namespace Drevan
