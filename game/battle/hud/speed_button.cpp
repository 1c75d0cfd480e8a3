#include "game/battle/hud/speed_button.h"

#include "game/battle/flow/game_play_controller_base.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

void ButtonSpeedUpController::OnCreate() {
  btnSpeedUp->onClick.Add(this, [this] { SpeedUpButton(); });
}

void ButtonSpeedUpController::SpeedUpButton() {
  GamePlayControllerBase& battle = *GamePlayControllerBase::Instance();
  const bool isFast = battle.Speed() > 0 && battle.Speed() < SPEED_UP;
  battle.SetSpeed(isFast ? SPEED_UP : 1);
  Show(isFast);
}

void ButtonSpeedUpController::Show(bool isFast) {
  border->SetActive(isFast);
  if (isFast && !effect) effect = ResourceUtils::GetVfx("UI", "fx_ui_skip_btn", border->LocalPosition(), 0, &Object());
  if (!effect) return;
  effect->MoveToFirst();  // behind the button
  effect->SetActive(isFast);
}

}  // namespace Drevan
