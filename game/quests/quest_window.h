#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/kit/small_widgets.h"
#include "game/quests/daily_bar.h"
#include "game/quests/quest_page.h"

namespace Drevan {

// The To-Do List: the quests of the day.
class DailyQuestContainer : public QuestPage {
 public:
  Engine::Ref<Engine::Button> btnWatchAds, btnWatchAdDisabled;
  Engine::Ref<TimeCountDownUi> timeCountdown;
  Engine::Ref<DailyQuestProgressController> progressUi;

  void OnCreate() override;
  void ShowContainer() override;

 protected:
  QuestItems Quests() const override;
  std::vector<Reward> Claim(const QuestItems& list) override;
  std::vector<Reward> ClaimAll() override;
  void SwitchButton() override;

 private:
  void OfferOnceMore();
};
COMPONENT_OF(DailyQuestContainer, QuestPage, btnWatchAds, btnWatchAdDisabled, timeCountdown, progressUi)

// The Scrapbook: what stays done for good.
class AchievementContainer : public QuestPage {
 public:
  Engine::Ref<Engine::Label> txtTip;

 protected:
  QuestItems Quests() const override;
  std::vector<Reward> Claim(const QuestItems& list) override;
};
COMPONENT_OF(AchievementContainer, QuestPage, txtTip)

class QuestTabController : public TabButton {
 public:
  Engine::Ref<Engine::Image> imgSymbol;
  void SetTabActiveChangeImg(bool isActive) override;
};
COMPONENT_OF(QuestTabController, TabButton, imgSymbol)

class QuestWindowController : public AWindowController<>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Label> titleShop;
  Engine::Ref<Engine::Button> btnClose;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;

  void OnCreate() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(QuestWindowController, titleShop, btnClose, tabsManager, tabContainers)

}  // namespace Drevan
