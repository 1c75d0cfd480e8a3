#pragma once

#include <vector>

#include "game/battle/hud/touch_ui.h"
#include "game/core/services/singleton.h"

namespace Drevan {

// Knows which touch UIs of the battle are open: one alone, or several heroes at a time. The battle's object has it.
class GamePlayUIManager final : public Singleton<GamePlayUIManager> {
 public:
  static constexpr bool isBuiltElsewhere = true;  // none outside of a battle

  UI_STATE MyUIState() const { return myUIState; }
  void SetMyUIState(UI_STATE state);  // tells UIStateChanged when it is another one
  UIGameplay* CurrentUi() const { return currentUI.Get(); }

  // While locked nothing is opened.
  bool IsLock() const { return isLock; }
  void SetLock(bool locked) { isLock = locked; }

  void TryOpenUI(UIGameplay& ui);
  void TryOpenMultiUI(UIGameplay& ui);
  void CloseCurrentUI(bool isFree);   // and the map is free again, without an event
  bool CloseMultiUI(UIGameplay& ui);  // false when it isn't open
  void CloseAllMultiUI();
  void CloseUI(UIGameplay& ui) { CloseMultiUI(ui); }
  void CloseAllUI() { CloseAllMultiUI(); }

  // The map was touched: what is open closes but is still the current one.
  void CloseByMap();

  void OnUpdate() override;

 private:
  std::vector<Engine::Ref<UIGameplay>> multiUI;
  Engine::Ref<UIGameplay> currentUI;
  UI_STATE myUIState = UI_STATE::Free;
  bool isLock = false;
};

}  // namespace Drevan
