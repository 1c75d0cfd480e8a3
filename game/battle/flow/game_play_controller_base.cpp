#include "game/battle/flow/game_play_controller_base.h"

#include "game/battle/flow/camera_controller.h"
#include "game/battle/units/hero_base.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;

static const Name battle = "battle";

void GamePlayControllerBase::SetSpeed(float value) {
  if (speed == value) return;
  speed = value;
  Time::SetScale(value);
}

void GamePlayControllerBase::PauseGame() {
  if (speed != 0) speedCache = speed;
  SetSpeed(0);
  Time::SetScale(0);
  IsPause = true;
}

void GamePlayControllerBase::ResumeGame() {
  if (speed == 0) SetSpeed(speedCache);
  Time::SetScale(speed);
  IsPause = false;
}

CameraController* GamePlayControllerBase::GetCameraController() {
  if (!cameraController)
    if (SceneObject* camera = Object().Child("main_camera")) cameraController = camera->Get<CameraController>();
  return cameraController.Get();
}

RoutineHandle GamePlayControllerBase::RunInBattle(Routine routine) {
  return Routines::StartShared(std::move(routine), battle);
}

void GamePlayControllerBase::StopBattleRoutines() { Routines::StopGroup(battle); }

HeroBase* GamePlayControllerBase::GetHeroes(int heroId) const {
  const auto found = std::ranges::find(heroes, heroId, &HeroBase::Id);
  return found == heroes.end() ? nullptr : *found;
}

int GamePlayControllerBase::SpellOf(int heroId) const {
  const HeroItem* hero = UserData::Instance().userHeroData->GetHeroById(heroId);
  return hero ? hero->spellId : 0;
}

// The menus run at their own pace again.
void GamePlayControllerBase::OnDestroy() {
  StopBattleRoutines();
  Time::SetScale(1);
}

}  // namespace Drevan
