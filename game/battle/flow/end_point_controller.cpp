#include "game/battle/flow/end_point_controller.h"

#include "engine/contacts/collider.h"
#include "engine/events/events.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/widgets/camera.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/events/game_play_event.h"
#include "game/profile/setting_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

void EndPointController::OnEnable() { GlobalUpdateSystem::Join(*this); }

void EndPointController::OnDisable() {
  GlobalUpdateSystem::Leave(*this);
  HideWarning();
}

void EndPointController::OnContactEnter(Collider&, Collider& other) {
  const auto* body = other.Get<BodyCollider>();
  if (auto* enemy = body ? dynamic_cast<EnemyBase*>(body->Owner()) : nullptr) LetThrough(*enemy);
}

// Several exits may lie over each other, and an enemy may die on the threshold.
void EndPointController::LetThrough(EnemyBase& enemy) {
  if (!enemy.CanLeave()) return;
  if (auto* battle = GamePlayControllerBase::Instance()) battle->livesTaken[enemy.Id()] += enemy.lifePoint;
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::LifePoint, enemy.lifePoint);
  Events::Emit(GamePlayEvent::CheckTriggerCallHero);
  enemy.LeaveUnseen();
  ShowWarning();
  if (User().settingData->shake) Platform::Current().device->Vibrate();
}

void EndPointController::ShowWarning() {
  timeCD = TimeShowWarning;
  Port<BattleScreens>::Get().ShowExitMark(*this, true);
}

void EndPointController::HideWarning() {
  if (std::exchange(timeCD, 0) > 0) Port<BattleScreens>::Get().ShowExitMark(*this, false);
}

void EndPointController::OnUpdate(float deltaTime) {
  if (timeCD > deltaTime)
    timeCD -= deltaTime;
  else
    HideWarning();
}

Vec2 EndPointController::GetPointSpawnWarning() const {
  const Vec2 at = Position().Flat();
  const Camera* camera = Camera::Main();
  if (!camera) return at;
  const Rect view = camera->View();
  switch (location) {
    case Map::Location::Top:
      return {at.x, view.y + view.h};
    case Map::Location::Bottom:
      return {at.x, view.y};
    case Map::Location::Left:
      return {view.x, at.y};
    case Map::Location::Right:
      return {view.x + view.w, at.y};
  }
  return at;
}

}  // namespace Drevan
