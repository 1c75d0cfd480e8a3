#include "game/core/update/coroutine_utils.h"

namespace Drevan {

using namespace Engine;

static const Name group = "CoroutineUtils";

RoutineHandle CoroutineUtils::StartCoroutine(Routine routine) {
  return Routines::StartShared(std::move(routine), group);
}

void CoroutineUtils::StopAllCoroutines() { Routines::StopGroup(group); }

static Routine Pulse(LifeRef<Component> collider, float time, float delayTime) {
  if (delayTime > 0) co_await Wait(delayTime);
  if (!collider) co_return;
  collider->SetEnabled(true);
  if (time > 0) {
    co_await Wait(time);
  } else {
    co_await PhysicsStep();
  }
  if (collider) collider->SetEnabled(false);
}

static Routine Pulses(LifeRef<Component> collider, float time, float delayTime) {
  if (time <= 0) {
    Routine once = Pulse(collider, time, delayTime);
    co_await once;
    co_return;
  }
  if (delayTime > 0) co_await Wait(delayTime);
  constexpr float interval = 0.1f;
  for (float runtime = 0; collider && time > runtime; runtime += interval) {
    collider->SetEnabled(true);
    co_await Wait(interval);
    if (collider) collider->SetEnabled(false);
  }
}

RoutineHandle CoroutineUtils::DelayTriggerCollider(Component& collider, float time, float delayTime) {
  return StartCoroutine(Pulse(collider, time, delayTime));
}

RoutineHandle CoroutineUtils::DelayTriggerColliderContinuous(Component& collider, float time, float delayTime) {
  return StartCoroutine(Pulses(collider, time, delayTime));
}

}  // namespace Drevan
