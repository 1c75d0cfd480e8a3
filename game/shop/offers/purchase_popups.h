#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/kit/reward_cells.h"
#include "game/screens/purchases.h"

namespace Drevan {

// Asks before something is bought.
class BuyIAPWindowController : public AWindowController<BuyIAPWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtYes, txtNo;
  Engine::Ref<Engine::Button> btnYes;
  Engine::Ref<Engine::SceneObject> grid;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(BuyIAPWindowController, txtTile, txtYes, txtNo, btnYes, grid)

// A gift for the very first purchase. Before it, the window leads to where something can be bought.
class FirstPurchaseWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> claimButton, buyLinkButton;
  Engine::Ref<Engine::SceneObject> rewardContainer;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void BuyClick();
  void ClaimClick();
  std::optional<GridReward> gridReward;
};
COMPONENT(FirstPurchaseWindowController, claimButton, buyLinkButton, rewardContainer)

// Opens that window from elsewhere, until the gift was taken.
class FirstPurchaseButton : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> firstPurchaseButton;

  void OnCreate() override;
  void OnEnable() override;
};
COMPONENT(FirstPurchaseButton, firstPurchaseButton)

SCREEN(first_purchase_popup)

}  // namespace Drevan
