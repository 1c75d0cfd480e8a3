#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/data/season_events.h"
#include "game/kit/reward_cells.h"
#include "game/screens/rewards.h"

// The Swap Stall: things for other things, each swap a few times.
namespace Drevan {

struct RuneItem;

class EventExchangeItemUI : public Engine::Component {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> leftSideTransforms, rightSideTransforms;  // slots
  std::vector<Engine::Ref<Engine::Image>> arrPlus;
  Engine::Ref<Engine::Label> timeExchange;
  Engine::Ref<Engine::Button> exchangeButton, exchangeButtonDisabled;

  void InitData(const EventExchangeReceiveItem& receive, const EventExchangeRequireItem& require);

 private:
  void OnClaimReward(int itemId);
};
COMPONENT(EventExchangeItemUI, leftSideTransforms, rightSideTransforms, arrPlus, timeExchange, exchangeButton,
          exchangeButtonDisabled)

class EventExchangeContainer : public TabPage {
 public:
  Engine::Ref<Engine::Button> btnInfo;
  Engine::Ref<Engine::Widget> contentParent;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void ShowContainer() override;

 private:
  void UpdateUI();
};
COMPONENT(EventExchangeContainer, btnInfo, contentParent)

// Pays and takes in one step. False when something that it needs is gone.
bool SwapThings(int itemId, std::vector<Reward>& won);

// --- the runes that go into a swap: only those that nobody wears

class RuneSelectItemUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> runeIcon, runeTypeIcon, frame, background, selectedSign;
  Engine::Ref<Engine::Button> runeButton;
  Engine::Ref<Engine::Label> txtLevel;

  void Repaint(const RuneItem& rune, bool isSelected);
};
COMPONENT(RuneSelectItemUi, runeIcon, runeTypeIcon, frame, background, selectedSign, runeButton, txtLevel)

class PopupEventExchangeSelectRuneWindowController
    : public AWindowController<PopupEventExchangeSelectRuneWindowProperties> {
 public:
  Engine::Ref<Engine::Button> confirmBtn;
  Engine::Ref<Engine::Label> selectText;
  Engine::Ref<Engine::Widget> container;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void RepaintUI();
  void ToggleModifyItem(int rune);
  void Confirm();
  std::vector<int> selected;
};
COMPONENT(PopupEventExchangeSelectRuneWindowController, confirmBtn, selectText, container)

}  // namespace Drevan
