#include "game/battle/hud/tap_dispatcher.h"

#include "engine/events/events.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/hud/tap_marker.h"
#include "game/battle/hud/touch_ui_manager.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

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
      if (!success) place = camera.HandleCheckNearestPosition(place, selectHeroPosition);
      Events::Emit(GamePlayEvent::OnTargetDone, Vec3(place));
      break;
    case UI_STATE::Rally: {
      const bool isInRange = camera.CheckPointTargetRallySuccess(place);
      ShowTapMarker(isInRange ? "rally" : refused, place);
      if (!isInRange && manager.CurrentUi())
        place = camera.HandleCheckNearestPositionInRange(place, manager.CurrentUi()->RallyCentre());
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
