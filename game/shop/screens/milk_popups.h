#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"
#include "game/kit/reward_cells.h"
#include "game/shop/screens/milk_properties.h"

namespace Drevan {

// The player fills the slots with the gifts that shall come each day.
class SubscriptionSelectCustomReward : public AWindowController<SubscriptionSelectCustomRewardProperties> {
 public:
  Engine::Ref<Engine::SceneObject> instantRewardContainer, customRewardContainer, goBtnSaveBlack;
  Engine::Ref<Engine::Button> btnClose, btnSave, inforBtn;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  Milk GetMilk() const { return {Properties().subscriptionType}; }
  void Repaint();
  void OnSelectReward(const Reward& reward);
  void OnUnSelect(std::size_t slot);
  void OnSaveClick();
  void ReturnPool();

  std::optional<GridReward> pool;
  std::vector<Engine::Ref<CustomRewardUI>> slots;
  std::vector<Reward> chosen;
};
COMPONENT(SubscriptionSelectCustomReward, instantRewardContainer, customRewardContainer, goBtnSaveBlack, btnClose,
          btnSave, inforBtn)

// For who has a pack: more of the same, or other gifts for the time after.
class SubscriptionReselectCustomReward : public AWindowController<SubscriptionReselectCustomProperties> {
 public:
  Engine::Ref<Engine::Button> closeBtn, reselectBtn, extendBtn;
  Engine::Ref<Engine::SceneObject> rewardContainer;
  Engine::Ref<Engine::Label> descriptionText;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(SubscriptionReselectCustomReward, closeBtn, reselectBtn, extendBtn, rewardContainer, descriptionText)

// One pack on the list of those that run or wait.
class ItemSubscription : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle;
  Engine::Ref<Engine::SceneObject> panelReward, goActivePack, goTime;
  Engine::Ref<TimeRemainUi> timeRemain;

  void Show(std::span<const Reward> rewards, std::int64_t secondsLeft);  // 0: it waits
  void ReturnPool();

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(ItemSubscription, txtTitle, panelReward, goActivePack, goTime, timeRemain)

class SubscriptionInfoTapContainer : public TabPage {};
COMPONENT(SubscriptionInfoTapContainer)

class SubscriptionCustomPackContainer : public TabContainer {
 public:
  Engine::Ref<Engine::SceneObject> container, goEmpty;
  SubscriptionType type = SubscriptionType::Weekly;

  void OnCreate() override;
  void ShowContainer() override;
  void HideContainer() override;

 private:
  void Repaint();
  std::vector<Engine::Ref<ItemSubscription>> items;
};
COMPONENT(SubscriptionCustomPackContainer, container, goEmpty)

class SubscriptionTabController : public TabButton {
 public:
  Engine::Ref<Engine::Image> imgSymbol;
};
COMPONENT_OF(SubscriptionTabController, TabButton, imgSymbol)

class SubscriptionTabInforPopupController : public AWindowController<SubscriptionTabInforProperties>,
                                            public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Button> closeBtn;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;
  Engine::Ref<Engine::Label> titleTxt;

  void OnCreate() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(SubscriptionTabInforPopupController, closeBtn, tabsManager, tabContainers, titleTxt)

}  // namespace Drevan
