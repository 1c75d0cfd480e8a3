#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"
#include "game/kit/reward_cells.h"
#include "game/shop/milk.h"

namespace Drevan {

// One subscription on its shelf.
class SubscriptionPanel : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> instantRewardContainer, customRewardContainer, goTime, goBlackBtn;
  Engine::Ref<Engine::Button> infoBtn, purchaseBtn;
  Engine::Ref<TimeRemainUi> timeRemain;
  Engine::Ref<Engine::Label> titleInsRewardTxt, titleCusRewardTxt, adsDesRewardTxt, buyTxt, profitTag;

  void OnCreate() override;
  void Repaint();
  void ReturnPool();

 protected:
  virtual Milk GetMilk() const = 0;

 private:
  void OnReselect();
  void OnPurchaseClick();
  void Choose() const;
  std::optional<GridReward> gridReward;
  std::vector<Engine::Ref<CustomRewardUI>> customRewardUI;
};
COMPONENT(SubscriptionPanel, instantRewardContainer, customRewardContainer, goTime, goBlackBtn, infoBtn, purchaseBtn,
          timeRemain, titleInsRewardTxt, titleCusRewardTxt, adsDesRewardTxt, buyTxt, profitTag)

class SubscriptionWeeklyWindowController final : public SubscriptionPanel {
  Milk GetMilk() const override { return {SubscriptionType::Weekly}; }
};
COMPONENT_OF(SubscriptionWeeklyWindowController, SubscriptionPanel)
class SubscriptionMonthlyWindowController final : public SubscriptionPanel {
  Milk GetMilk() const override { return {SubscriptionType::Monthly}; }
};
COMPONENT_OF(SubscriptionMonthlyWindowController, SubscriptionPanel)

class SubscriptionWindownController : public TabContainer {
 public:
  Engine::Ref<SubscriptionWeeklyWindowController> _weeklyWindowController;
  Engine::Ref<SubscriptionMonthlyWindowController> _monthlyWindowController;

  void OnCreate() override;
  void ShowContainer() override;
  void HideContainer() override;

 private:
  void UpdateUI();
};
COMPONENT(SubscriptionWindownController, _weeklyWindowController, _monthlyWindowController)

// Tells on the home screen what the subscriptions are.
class SubscriptionPackPopup : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> btnClose, btnGoTo;
  Engine::Ref<Engine::Label> txtTitle;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(SubscriptionPackPopup, btnClose, btnGoTo, txtTitle)

}  // namespace Drevan
