#pragma once

#include "engine/widgets/list_view.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/kit/small_widgets.h"
#include "game/profile/quest_item.h"
#include "game/quests/daily_bar.h"

namespace Drevan {

// A page with a list of quests: first those to claim, then those to do, at last those that were claimed.
class QuestPage : public TabContainer, public Engine::ListSource {
 public:
  Engine::Ref<Engine::Button> btnClaimAll;
  Engine::Ref<Engine::ListView> scroller;
  float itemSize = 0;

  void OnCreate() override;
  void ShowContainer() override;
  void HideContainer() override { Object().SetActive(false); }

  int CellCount(Engine::ListView&) override { return int(listQuest.size()); }
  float CellSize(Engine::ListView&, int) override { return itemSize; }

 protected:
  virtual QuestItems Quests() const = 0;
  virtual std::vector<Reward> Claim(const QuestItems& list) = 0;
  virtual std::vector<Reward> ClaimAll() { return Claim(listQuest); }
  virtual void SwitchButton() = 0;  // what can be tapped now

  template <class Row>
  Engine::SceneObject& Fill(Engine::ListView& list, int index) {
    Row& row = list.Take<Row>();
    row.InitData(listQuest[std::size_t(index)], [this](std::shared_ptr<QuestItem> quest) { Pay(Claim({quest})); });
    return row.Object();
  }
  void Refresh();

  QuestItems listQuest;  // as shown

 private:
  void Pay(const std::vector<Reward>& rewards);
};
COMPONENT(QuestPage, btnClaimAll, scroller, itemSize)

class DailyQuestContainer : public QuestPage {
 public:
  Engine::Ref<Engine::Button> btnWatchAds, btnWatchAdDisabled;
  Engine::Ref<TimeCountDownUi> timeCountdown;
  Engine::Ref<DailyQuestProgressController> progressUi;

  void OnCreate() override;
  void ShowContainer() override;
  Engine::SceneObject& GetCell(Engine::ListView& list, int index) override;

 protected:
  QuestItems Quests() const override;
  std::vector<Reward> Claim(const QuestItems& list) override;
  std::vector<Reward> ClaimAll() override;
  void SwitchButton() override;
};
COMPONENT_OF(DailyQuestContainer, QuestPage, btnWatchAds, btnWatchAdDisabled, timeCountdown, progressUi)

class AchievementContainer : public QuestPage {
 public:
  Engine::Ref<Engine::Label> txtTip;
  Engine::Ref<Engine::Button> btnClaimAllDisable;

  Engine::SceneObject& GetCell(Engine::ListView& list, int index) override;

 protected:
  QuestItems Quests() const override;
  std::vector<Reward> Claim(const QuestItems& list) override;
  void SwitchButton() override;
};
COMPONENT_OF(AchievementContainer, QuestPage, txtTip, btnClaimAllDisable)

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
