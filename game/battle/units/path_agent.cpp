#include "game/battle/units/path_agent.h"

#include "engine/base/log.h"
#include "engine/paths/walkable_ground.h"
#include "engine/time/frame.h"
#include "game/battle/units/battle_field.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

using namespace Engine;

constexpr float near = 0.1f;

void PathAgentMove::OnCreate() { owner = Get<Dummy>(); }

bool PathAgentMove::IsPointValidOnMap(Vec2 point) {
  const WalkableGround* ground = Port<BattleField>::Get().Ground();
  return ground && ground->Contains(point);
}

bool PathAgentMove::SetDestination(Vec2 newGoal, Callback newCallback) {
  const WalkableGround* ground = Port<BattleField>::Get().Ground();
  if (!ground) {
    Log::Error("There is no ground to walk on");
    return false;
  }
  if (!ground->Contains(newGoal)) newGoal = ground->NearestEdge(newGoal);
  callback = std::move(newCallback);
  if (HasPath() && newGoal == goal) return true;
  goal = newGoal;
  const Vec2 place = owner->Place();
  path.clear();
  next = 0;
  if (Distance(place, goal) >= near) path = ground->FindPath(place, goal);
  const bool isThere = Distance(place, goal) < near;
  if (!HasPath()) End(isThere);
  return isThere || HasPath();
}

void PathAgentMove::Stop() {
  path.clear();
  End(false);
}

void PathAgentMove::End(bool reached) {
  next = path.size();
  if (Callback told = std::exchange(callback, nullptr)) told(reached);
}

void PathAgentMove::OnLateUpdate() {
  if (!HasPath()) return;
  const float speed = owner->Stats().Value(RPGStatType::MoveSpeed);
  if (speed <= 0 || !owner->State().CanMove()) return;
  owner->Spine().KeepPace();
  float step = speed * Time::Delta();
  Vec2 place = owner->Place();
  while (HasPath()) {
    const Vec2 way = path[next] - place;
    const float left = way.Length();
    if (left > step) {
      place += way * (step / left);
      break;
    }
    place = path[next++];
    step -= left;
  }
  owner->SetPlace(place);
  if (!HasPath()) End(true);
}

void PathAgentMove::OnDisable() {
  path.clear();
  callback = nullptr;
}

}  // namespace Drevan
