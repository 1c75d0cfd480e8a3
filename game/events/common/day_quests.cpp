#include "game/events/common/day_quests.h"

#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/game_event.h"
#include "game/profile/events/hero_events.h"
#include "game/quests/event_books.h"

namespace Drevan {

void TabDay::SetTabActiveChangeImg(bool isActive) {
  const auto* page = Object().GetInParents<DayQuestPage>();
  const bool isOpen = page && page->State().currentDay > index;
  lbButton->SetText(L::common::day_name_1(index + 1));
  imgTab->SetFrame(isActive ? imgTabOn : imgTabOff);
  imgLock->Object().SetActive(!isOpen);
  notice->Object().SetActive(isOpen && page->Book() && page->Book()->GetCountCanReceiveByDay(index + 1) > 0);
  TabButton::SetTabActiveChangeImg(isActive);
  button->SetTint({});  // its frame says it
  focus->Object().SetActive(false);
}

void DayQuestPage::ShowContainer() {
  Object().SetActive(true);
  for (std::size_t i = 0; i < days.size(); i++) days[i]->index = int(i);
  State().CalculateQuest();
  currTab = std::clamp(State().currentDay, 1, int(days.size())) - 1;
  tabsManager->InitTabManager(this, currTab);
}

void DayQuestPage::OnTabBarChanged(int indexActive) {
  if (State().currentDay <= indexActive) {
    PopupUtils::ShowToastNoti(L::game_event::quest_not_unlocked_txt());
    if (indexActive != currTab) tabsManager->SetSelected(currTab);
    return;
  }
  currTab = indexActive;
  scroller->SetPlace(0);
  Refresh();
}

QuestItems DayQuestPage::Quests() const { return Book() ? Book()->GetQuestsByDay(currTab + 1) : QuestItems(); }

QuestItems DayQuestPage::AllToClaim() const {
  QuestItems all;
  for (int day = 1; Book() && day <= State().currentDay; day++)
    for (auto& quest : Book()->GetQuestsByDay(day)) all.push_back(std::move(quest));
  return all;
}

void DayQuestPage::Pay(const std::vector<Reward>& rewards) {
  EventQuestPage::Pay(rewards);
  tabsManager->Reload();  // the dots of the days
}

}  // namespace Drevan
