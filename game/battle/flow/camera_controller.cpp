#include "game/battle/flow/camera_controller.h"

#include "engine/contacts/collider.h"
#include "engine/contacts/contacts.h"
#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "engine/widgets/input.h"
#include "game/battle/flow/tap_target.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/units/figure.h"
#include "game/core/ui/ui_frame.h"

namespace Drevan {

using namespace Engine;

void CameraController::OnCreate() { camera = &Object().GetOrAdd<Camera>(); }

// How far the land goes on above and below a map's border.
static constexpr float beyondBorder = 2.5f;

// The width that is seen is the same on all screens. Very tall ones show less of it: there is only so much land. A map
// that is larger is shown whole, unless its people would become too small; then it has to be dragged.
float CameraController::FitSize(const Rect& border, Vec2 glass) {
  constexpr float smallest = 0.75f;
  const float shape = glass.x / glass.y, usual = MaxOrtho * 16 / 9 / shape;
  const float whole = std::max(border.h / 2, border.w / 2 / shape);
  return std::min(std::clamp(whole, usual, usual / smallest), border.h / 2 + beyondBorder);
}

void CameraController::Setup(const Rect& mapBorder) {
  border = mapBorder;
  Fit();
  Place(border.Middle());
}

void CameraController::Fit() {
  glass = Glass::Size();
  dragDistance = maxDeltaDistance * glass.y / glass.x / 9 * 16;
  camera->size = sizeDefault = FitSize(border, glass);
  const float halfWidth = glass.x / glass.y * sizeDefault;
  limits = {.left = border.x + halfWidth,
            .top = border.y + border.h - sizeDefault,
            .right = border.x + border.w - halfWidth,
            .bottom = border.y + sizeDefault};
  positionDefault = border.Middle();
}

// --- focus

void CameraController::ExecuteFocusPoint(float sizeTarget, Vec2 positionTarget, float speed) {
  ChangeSizeToTarget(sizeTarget, speed);
  MoveToTarget(positionTarget, speed);
}

void CameraController::ChangeSizeToTarget(float sizeTarget, float speed) {
  Tweens::Kill(zooming);
  zooming = Tweens::Number(*this, camera->size, sizeTarget, 1 / speed, [this](float size) { camera->size = size; },
                           {.ease = Ease::Line});
}

void CameraController::MoveToTarget(Vec2 positionTarget, float speed) {
  Tweens::Kill(moving);
  moving = Tweens::Move(Object(), {positionTarget, Position().z}, 1 / speed, {.ease = Ease::Line});
}

void CameraController::MoveCameraToBottomLimit() { Object().SetPosition({Middle().x, limits.bottom, Position().z}); }

// In a direction in which all of the map is seen it stays in the middle.
void CameraController::Place(Vec2 middle) {
  auto within = [](float value, float low, float high) {
    return low < high ? std::clamp(value, low, high) : (low + high) / 2;
  };
  Object().SetPosition({within(middle.x, limits.left, limits.right), within(middle.y, limits.bottom, limits.top), -10});
}

// --- the pointer

void CameraController::OnUpdate() {
  if (border.w > 0 && glass != Glass::Size()) Fit(), Place(Middle());
  if (!canClick) return;
  const Vec2 pointer = Input::Pointer();
  if (cameraState == CameraState::Move) {
    if (!Input::IsDown())
      cameraState = CameraState::Free;
    else
      Drag(pointer);
    return;
  }
  if (Input::WentDown()) BeginPress(pointer);
  if (Input::IsDown() && !isOnUI) Hold(pointer);
  if (Input::WentUp() && !isOnUI && canActiveUI && Time::Now() - pressedAt < maxTimeForTap) Tap(pointer);
}

// It lies over the map, though nothing of it can be touched.
static bool IsWindowMoving() {
  const auto* frame = Corvel::UIFramework::UIFrame::Instance();
  return frame && !frame->MainCanvas().takesTouches;
}

void CameraController::BeginPress(Vec2 pointer) {
  isOnUI = Input::IsOnWidget() || IsWindowMoving();
  pressedAt = Time::Now();
  previousPointer = pointerDown = pointer;
}

void CameraController::Hold(Vec2 pointer) {
  const bool drags =
      Distance(pointer, previousPointer) > dragDistance || Distance(pointer, pointerDown) >= 2 * dragDistance;
  previousPointer = pointer;
  if (!drags || !canActiveUI) return;
  cameraState = CameraState::Move;
  OnCameraMove();
  previousPointer = camera->ToWorld(pointer).Flat();
}

void CameraController::Drag(Vec2 pointer) {
  const Vec2 by = camera->ToWorld(pointer).Flat() - previousPointer;
  Object().SetPosition({Middle() - by, Position().z});
  previousPointer = camera->ToWorld(pointer).Flat();
  Place(Middle());
}

// A tower that is seen there, the foremost one.
static TowerPointController* TowerAt(Vec2 place) {
  TowerPointController* found = nullptr;
  for (TowerPointController* spot : Scenes::FindAll<TowerPointController>())
    if (spot->ShowsTowerAt(place) && (!found || spot->Position().z < found->Position().z)) found = spot;
  return found;
}

void CameraController::Tap(Vec2 pointer) {
  std::vector<Collider*> touched;
  {
    const AsSeen figures;
    touched = Contacts::At(camera->ToWorld(pointer).Flat());
  }
  std::vector<Ref<SceneObject>> hits;  // a tap may take some of them away
  // Heroes before and behind a tower leave it the tap: their portraits choose them, too.
  if (TowerPointController* tower = TowerAt(camera->ToWorld(pointer).Flat())) hits.push_back(tower->Object());
  for (Collider* one : touched) hits.push_back(one->Object());
  const auto [success, place] = CheckPointTargetSuccess(pointer);
  OnTap(success, place);
  for (const Ref<SceneObject>& hit : hits) {
    TapTarget* target = hit ? hit->GetInParents<TapTarget>() : nullptr;
    if (target && target->OnTapped(*this)) return;
  }
}

// --- places

std::pair<bool, Vec2> CameraController::CheckPointTargetSuccess(Vec2 screenPosition) const {
  const Vec2 place = camera->ToWorld(screenPosition).Flat();
  return {PathAgentMove::IsPointValidOnMap(place), place};
}

template <class Test>
static Vec2 FirstOnWay(Vec2 from, Vec2 to, Test test) {
  for (int i = 0; i <= 20; i++)
    if (const Vec2 place = Lerp(from, to, float(i) * 0.05f); test(place)) return place;
  return to;
}

Vec2 CameraController::HandleCheckNearestPosition(Vec2 pointCheck, Vec2 pointTarget) const {
  return FirstOnWay(pointCheck, pointTarget, PathAgentMove::IsPointValidOnMap);
}

Vec2 CameraController::HandleCheckNearestPositionInRange(Vec2 pointCheck, const Reach& reach) const {
  return FirstOnWay(pointCheck, reach.centre, [&](Vec2 place) { return reach.Holds(place); });
}

void CameraController::HandlePointTowerOption(TowerPointController& towerPoint) {
  const Vec2 spot = towerPoint.Position().Flat();
  const Rect view = camera->View();
  const float left = std::abs(spot.x - view.x), right = std::abs(spot.x - view.x - view.w);
  const float top = std::abs(spot.y - view.y - view.h), bottom = std::abs(spot.y - view.y);
  Vec2 by;
  if (left < DistancePerfect)
    by.x = (DistancePerfect - left) * -1.8f + Offset;
  else if (right < DistancePerfect)
    by.x = DistancePerfect - right + Offset;
  if (top < DistancePerfect)
    by.y = DistancePerfect - top + Offset;
  else if (bottom < DistancePerfect)
    by.y = bottom - DistancePerfect + Offset;
  const Vec2 to = Middle() + by;
  const Vec3 before = Position();
  Place(to);
  // Only a direction that it was moved in is held within the limits.
  Object().SetPosition({by.x != 0 ? Position().x : before.x, by.y != 0 ? Position().y : before.y, before.z});
  Run(PressTowerPoint(towerPoint));
}

Routine CameraController::PressTowerPoint(LifeRef<TowerPointController> towerPoint) {
  co_await WaitReal(0.02f);
  if (towerPoint) towerPoint->OnPressed();
}

}  // namespace Drevan
