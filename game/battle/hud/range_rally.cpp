#include "game/battle/hud/range_rally.h"

#include "engine/events/events.h"
#include "engine/time/tween.h"
#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/orders.h"
#include "game/battle/towers/barracks_tower.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

RangeRallyController* RangeRallyController::Instance() {
  static LifeRef<RangeRallyController> instance;  // gone with its scene
  if (!instance)
    if (SceneObject* circle = ResourceUtils::GetUnitOther("range_rally", nullptr)) {
      circle->SetActive(false);
      instance = circle->Get<RangeRallyController>();
    }
  return instance.Get();
}

void RangeRallyController::ShowRangeRally(Building& tower) {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  RangeRallyController* circle = Instance();
  if (!manager || !circle || manager->IsLock()) return;
  circle->buildingTarget = tower;
  manager->TryOpenUI(*circle);
}

Reach RangeRallyController::GetReach() const { return buildingTarget ? Orders::RallyReach(*buildingTarget) : Reach(); }

void RangeRallyController::Open() {
  Close();
  if (!buildingTarget) return;
  DrawCircleOnGround(Object(), buildingTarget->Place());
  Object().SetActive(true);
  Tweens::KillAll(Object());
  Object().SetLocalScale(0);
  const float size = GetReach().radius / circleRadius;
  Tweens::Scale(Object(), {size, size}, 0.2f, {});
  Events::Listen(GamePlayEvent::OnRallyDone, this, &RangeRallyController::OnRallyDone);
  if (const auto* barracks = dynamic_cast<BarracksTower*>(buildingTarget.Get()))
    for (RallySoldier* soldier : barracks->Soldiers())
      auras.emplace_back(std::make_unique<SeenOnMap>())->Show("soldier_aura", &soldier->Object());
}

void RangeRallyController::Close() {
  Events::StopAll(this);
  auras.clear();
  Object().SetActive(false);
}

// A tower that is stunned or gone sends nobody.
void RangeRallyController::OnUpdate() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  const bool isFree = buildingTarget && buildingTarget->State().Current() != ActionState::Stun;
  if (!isFree && manager && manager->CurrentUi() == this) manager->CloseCurrentUI(true);
}

void RangeRallyController::OnRallyDone() {
  if (buildingTarget) Orders::Rally(*buildingTarget, Events::Get<Vec3>(GamePlayEvent::OnRallyDone).Flat());
  GamePlayUIManager::Instance()->CloseCurrentUI(true);
}

}  // namespace Drevan
