#include "game/battle/hud/touch_ui_manager.h"

#include "engine/events/events.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

void GamePlayUIManager::SetMyUIState(UI_STATE state) {
  if (state == myUIState) return;
  myUIState = state;
  Events::Emit(GamePlayEvent::UIStateChanged, state);
}

void GamePlayUIManager::TryOpenUI(UIGameplay& ui) {
  if (isLock) return;
  if (currentUI.Get() != &ui) CloseCurrentUI(false);
  currentUI = ui;
  SetMyUIState(ui.GetUIType());
  ui.Open();
}

void GamePlayUIManager::TryOpenMultiUI(UIGameplay& ui) {
  if (isLock) return;
  CloseCurrentUI(false);
  if (std::ranges::find(multiUI, &ui, &Ref<UIGameplay>::Get) == multiUI.end()) multiUI.push_back(ui);
  SetMyUIState(ui.GetUIType());
  for (const Ref<UIGameplay>& one : std::vector(multiUI))
    if (one) one->Open();
}

void GamePlayUIManager::CloseCurrentUI(bool isFree) {
  const Ref<UIGameplay> open = std::exchange(currentUI, {});
  if (open) open->Close();
  if (isFree) myUIState = UI_STATE::Free;
}

// Another UI may have taken the state over while the last hero was being deselected.
bool GamePlayUIManager::CloseMultiUI(UIGameplay& ui) {
  const auto found = std::ranges::find(multiUI, &ui, &Ref<UIGameplay>::Get);
  if (found == multiUI.end()) return false;
  multiUI.erase(found);
  ui.Close();
  if (multiUI.empty() && myUIState == UI_STATE::SelectHero) myUIState = UI_STATE::Free;
  return true;
}

void GamePlayUIManager::CloseAllMultiUI() {
  for (const Ref<UIGameplay>& one : std::exchange(multiUI, {}))
    if (one) one->Close();
}

void GamePlayUIManager::CloseByMap() {
  if (currentUI) currentUI->Close();
  SetMyUIState(UI_STATE::Free);
}

void GamePlayUIManager::OnUpdate() {
  const auto* battle = GamePlayControllerBase::Instance();
  if (!battle || battle->State != GamePlayState::End) return;
  CloseCurrentUI(false);
  CloseAllMultiUI();
}

}  // namespace Drevan
