#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/data/reward_properties.h"
#include "game/kit/reward_cells.h"
#include "game/screens/rewards.h"

// Screens that show what was received, what a swap brings, and what a thing is.
namespace Drevan {

// Shows what was bought: a hero in person, like those who are won. The button rests until all has been seen, so that a
// double click buys once.
void ShowBought(const std::vector<Reward>& goods, const Engine::Ref<Engine::Button>& button);
// The same for what is seen at once.
void RestBriefly(Engine::Button& button);

// One reward, for a second, while the game goes on.
class ToastSingleRewardPanelController : public APanelController<ToastSingleRewardPanelProperties> {
 public:
  static constexpr float DelayHide = 1;
  Engine::Ref<Engine::SceneObject> root;
  Engine::Ref<Engine::Label> txtTitle, txtDesc;
  Engine::Ref<RewardUI> rewardUi;  // that it shows

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(ToastSingleRewardPanelController, root, txtTitle, txtDesc)

class MultiRewardWindowController : public AWindowController<MultiRewardWindowProperties> {
 public:
  Engine::Ref<Engine::Widget> grid;
  Engine::Ref<Engine::Label> txtCongratulation;
  std::vector<Engine::Ref<Engine::Label>> names;  // of prizes so few that they fill the board

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void ShowFew();
  void PopOut();
  void MakeRoom(int cells);
  void OfferPackage() const;
  std::optional<GridReward> gridReward;
};
COMPONENT(MultiRewardWindowController, grid, txtCongratulation, names)

class PopupEventExchangeRewardsWindowController : public AWindowController<PopupEventExchangeRewardsProperties> {
 public:
  Engine::Ref<Engine::SceneObject> grid;
  Engine::Ref<Engine::Button> btnClaim;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override { gridReward->SetData(Properties().rewards); }

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(PopupEventExchangeRewardsWindowController, grid, btnClaim)

class ItemInfoWindownController : public AWindowController<ItemInfoWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtName, txtType, txtDesc;
  Engine::Ref<Engine::SceneObject> rootReward;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void ReturnCell();
  Engine::Ref<RewardUI> cell;
};
COMPONENT(ItemInfoWindownController, txtName, txtType, txtDesc, rootReward)

}  // namespace Drevan
