#include "game/battle/units/status/status_over_time.h"

#include "engine/base/random.h"
#include "game/battle/units/unit.h"

namespace Drevan {

using namespace Engine;

StatusOverTime::StatusOverTime(StatusType type, const StatusOverTimeConfig& config, bool stacks)
    : stacks(stacks), timeLife(config.lifeTime), config(config), type(type) {}

bool StatusOverTime::CanApply(const Unit& to) const {
  return !to.immutable && Random::Game().Chance(config.chanceApply);
}

void StatusOverTime::Execute(Unit& on) {
  owner = &on;
  isExecuting = true;
  if (onBegin) onBegin();
  Begin();
  if (IsExecuting()) routine = on.Run(Live(shared_from_this()));
}

Routine StatusOverTime::Live(std::shared_ptr<StatusOverTime> self) {
  co_await Wait(self->config.delayTime);
  const float interval = self->config.intervalTime > 0 ? self->config.intervalTime : self->timeLife;
  for (float time = self->config.delayTime; time < self->timeLife && self->Owner().IsAlive(); time += interval) {
    self->Tick();
    if (self->IsExecuting() && self->onTick) self->onTick();
    if (!self->IsExecuting()) co_return;
    co_await Wait(interval);
  }
  self->Complete();
}

void StatusOverTime::Stop(End how) {
  if (!std::exchange(isExecuting, false)) return;
  const std::shared_ptr<StatusOverTime> self = shared_from_this();  // the controller lets go of it
  StatusOverTimeController& controller = owner->StatusController();
  controller.Forget(*this);
  Finish(how);
  routine.Stop();
  controller.AfterEnd(*this, how);
  if (how == End::Completed && onCompleted) onCompleted();
}

}  // namespace Drevan
