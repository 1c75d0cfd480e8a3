#pragma once

#include "game/events/common/event_quests.h"

namespace Drevan {

class DayByDayBook;
class DayByDayQuests;

// A day of such a page: open, chosen, or not here yet.
class TabDay : public TabButton {
 public:
  Engine::Ref<Engine::Image> imgLock, notice, imgTab;
  std::string imgTabOn, imgTabOff;  // frames

  void SetTabActiveChangeImg(bool isActive) override;
};
COMPONENT_OF(TabDay, TabButton, imgLock, notice, imgTab, imgTabOn, imgTabOff)

// Quests by days, of which each day opens one more.
class DayQuestPage : public EventQuestPage, public IUpdateTabBarChanged {
 public:
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabDay>> days;

  void ShowContainer() override;
  void OnTabBarChanged(int indexActive) override;

  virtual DayByDayQuests& State() const = 0;
  virtual const DayByDayBook* Book() const = 0;  // none while the event can't be shown

 protected:
  QuestItems Quests() const override;
  QuestItems AllToClaim() const override;  // of all days that are open
  void Pay(const std::vector<Reward>& rewards) override;

  int currTab = 0;  // the day that shows, from 0
};
COMPONENT_OF(DayQuestPage, EventQuestPage, tabsManager, days)

}  // namespace Drevan
