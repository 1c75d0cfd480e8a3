#include "game/battle/hud/touch_ui.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/hud/map_marks.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

void GamePlayUIManager::SetMyUIState(UI_STATE state) {
  if (state == myUIState) return;
  myUIState = state;
  Events::Emit(GamePlayEvent::UIStateChanged, state);
}

bool GamePlayUIManager::IsAiming() const {
  using enum UI_STATE;
  return myUIState == Rally || myUIState == ActiveSkill || myUIState == ActiveSpell || myUIState == ActiveSkillInRange;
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

constexpr float LockSeconds = 0.05f;

void HandleGamePlayUI::OnEnable() {
  Events::Listen(GamePlayEvent::OnSelectHeroOnMap, this,
                 [this] { selectHeroPosition = Events::Get<Vec3>(GamePlayEvent::OnSelectHeroOnMap).Flat(); });
}

void HandleGamePlayUI::OnDisable() { Events::StopAll(this); }

void HandleGamePlayUI::OnStart() {
  CameraController* camera = GamePlayControllerBase::Instance()->GetCameraController();
  if (!camera) return;
  camera->OnTap.Add(this, [this](bool success, Vec2 place) { HandleCameraOnTap(success, place); });
  camera->OnCameraMove.Add(this, [this] { HandleCameraMove(); });
}

void HandleGamePlayUI::HandleCameraOnTap(bool success, Vec2 place) {
  GamePlayUIManager& manager = *GamePlayUIManager::Instance();
  const CameraController& camera = *GamePlayControllerBase::Instance()->GetCameraController();
  constexpr const char* refused = "cancel_x";
  switch (manager.MyUIState()) {
    case UI_STATE::Free:
      return;
    case UI_STATE::Soft:
    case UI_STATE::Normal:
      return manager.CloseByMap();

    case UI_STATE::SelectHero:
      ShowTapMarker(success ? "move_effect" : refused, place);
      if (success) Sound::Play(SoundConstant::SENT);
      if (!success) place = camera.HandleCheckNearestPosition(place, selectHeroPosition);
      Events::Emit(GamePlayEvent::OnTargetDone, Vec3(place));
      break;
    case UI_STATE::Rally: {
      const Reach reach = manager.CurrentUi() ? manager.CurrentUi()->GetReach() : Reach();
      const bool isInRange = camera.CheckPointTargetRallySuccess(place, reach);
      ShowTapMarker(isInRange ? "rally" : refused, place);
      if (isInRange) Sound::Play(SoundConstant::SENT);
      if (!isInRange) place = camera.HandleCheckNearestPositionInRange(place, reach);
      Events::Emit(GamePlayEvent::OnRallyDone, Vec3(place));
      break;
    }

    // These end when whoever aims says so.
    case UI_STATE::ActiveSkill:
      if (!success) {
        ShowTapMarker(refused, place);
        place = camera.HandleCheckNearestPosition(place, {});
      }
      Events::Emit(GamePlayEvent::OnTargetDone, Vec3(place));
      return Lock();
    case UI_STATE::ActiveSpell:
      if (success)
        Events::Emit(GamePlayEvent::OnSpellSelectTarget, Vec3(place));
      else
        ShowTapMarker(refused, place);
      return Lock();
    case UI_STATE::ActiveSkillInRange:
      if (success) {
        Events::Emit(GamePlayEvent::OnTargetDone, Vec3(place));
      } else {
        ShowTapMarker(refused, place);
        Events::Emit(GamePlayEvent::OnTargetFail, 0);
      }
      return Lock();
  }
  Lock();
  manager.SetMyUIState(UI_STATE::Free);
}

void HandleGamePlayUI::HandleCameraMove() {
  GamePlayUIManager& manager = *GamePlayUIManager::Instance();
  if (manager.MyUIState() == UI_STATE::Soft) manager.CloseByMap();
}

// What was tapped hears of it a little later, and must not open anything then.
void HandleGamePlayUI::Lock() {
  GamePlayUIManager::Instance()->SetLock(true);
  unlocking.Stop();
  unlocking = Run(Unlock());
}

Routine HandleGamePlayUI::Unlock() {
  co_await WaitReal(LockSeconds);
  GamePlayUIManager::Instance()->SetLock(false);
}

}  // namespace Drevan
