#include "engine/time/routine.h"

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

namespace {

struct Task {
  std::optional<Routine> root;
  Routine::Handle leaf;  // the innermost routine, which the next resume continues
  Ref<SceneObject> owner;
  const Component* component = nullptr;
  Name group;
  Scope scope = Scope::Shared;
  bool running = false, stopped = false;
  std::uint32_t number = 0;              // of this run; 0: free
  std::uint32_t wait = 0;                // grows with each wait, so that an outdated alarm finds nobody
  std::uint32_t next = 0, previous = 0;  // among its owner's
  WaitPoint ended;
};

struct Alarm {
  std::uint32_t task, wait, frame;
  double due = 0;
  std::uint64_t order = 0;
  bool (*test)(void*) = nullptr;
  void* data = nullptr;

  bool operator<(const Alarm& other) const { return due != other.due ? due > other.due : order > other.order; }
};

struct State {
  std::vector<std::unique_ptr<Task>> tasks;
  std::vector<std::uint32_t> free;
  std::vector<Alarm> game, real;  // heaps, the earliest on top
  std::vector<Alarm> nextFrame, conditions, endOfFrame, physics, thisPhysics, scratch;
  std::uint32_t lastNumber = 0;
  std::uint64_t lastOrder = 0;
};

State& Get() {
  static State& state = *new State;
  return state;
}

Task& At(std::uint32_t index) { return *Get().tasks[index]; }

std::uint32_t Take() {
  State& state = Get();
  if (state.tasks.empty()) state.tasks.push_back(std::make_unique<Task>());  // 0 is nobody
  if (state.free.empty()) {
    state.tasks.push_back(std::make_unique<Task>());
    return std::uint32_t(state.tasks.size() - 1);
  }
  std::uint32_t index = state.free.back();
  state.free.pop_back();
  return index;
}

bool StillWaits(const Alarm& alarm) { return At(alarm.task).number && At(alarm.task).wait == alarm.wait; }

}  // namespace

RoutineHandle Routines::Start(Routine routine, SceneObject& owner, Scope scope, Component* component) {
  if (owner.gone || (scope == Scope::Active && !owner.active)) {
    Log::Warning(owner.name + ": a routine that needs it active was refused, it is switched off");
    return {};
  }
  std::uint32_t index = Take();
  Task& task = At(index);
  task.owner = owner;
  task.component = component;
  task.scope = scope;
  task.next = owner.firstRoutine;
  if (task.next) At(task.next).previous = index;
  owner.firstRoutine = index;
  return Begin(index, std::move(routine));
}

RoutineHandle Routines::StartShared(Routine routine, Name group) {
  std::uint32_t index = Take();
  At(index).group = group;
  return Begin(index, std::move(routine));
}

RoutineHandle Routines::Begin(std::uint32_t index, Routine routine) {
  Task& task = At(index);
  task.root.emplace(std::move(routine));
  RoutineHandle handle;
  handle.task = index;
  handle.number = task.number = ++Get().lastNumber;
  task.leaf = task.root->handle;
  task.leaf.promise().task = index;
  Resume(index);
  return handle;
}

void Routines::Resume(std::uint32_t index) {
  Task& task = At(index);
  Routine::Handle root = task.root->handle;
  task.wait++;
  task.running = true;
  task.leaf.resume();
  task.running = false;
  if (root.done()) {
    std::exception_ptr error = root.promise().error;
    if (error) Guarded(task.owner.Get(), [&] { std::rethrow_exception(error); });
    End(index, !error);
  } else if (task.stopped) {
    End(index, false);
  }
}

void Routines::End(std::uint32_t index, bool finished) {
  Task& task = At(index);
  if (SceneObject* owner = task.owner.Get()) {
    (task.previous ? At(task.previous).next : owner->firstRoutine) = task.next;
    if (task.next) At(task.next).previous = task.previous;
  }
  task.number = task.next = task.previous = 0;
  task.owner = nullptr;
  task.component = nullptr;
  task.group = {};
  task.scope = Scope::Shared;
  task.stopped = false;
  std::optional<Routine> dropped = std::exchange(task.root, std::nullopt);
  dropped.reset();  // its locals may start and stop others
  finished ? task.ended.Come() : task.ended.Abandon();
  Get().free.push_back(index);
}

bool RoutineHandle::IsRunning() const { return number && At(task).number == number; }

void RoutineHandle::Stop() {
  if (!IsRunning()) return;
  if (At(task).running) {
    At(task).stopped = true;
  } else {
    Routines::End(task, false);
  }
}

void Routines::StopOwned(const SceneObject& owner, bool (*applies)(Scope, const Component*, const Component*),
                         const Component* component) {
  if (!owner.firstRoutine) return;
  std::vector<RoutineHandle> doomed;
  for (std::uint32_t i = owner.firstRoutine; i; i = At(i).next) {
    if (!applies(At(i).scope, At(i).component, component)) continue;
    RoutineHandle& handle = doomed.emplace_back();
    handle.task = i;
    handle.number = At(i).number;
  }
  for (RoutineHandle& handle : doomed) handle.Stop();
}

void Routines::OwnerSwitchedOff(const SceneObject& owner) {
  StopOwned(owner, [](Scope scope, const Component*, const Component*) { return scope == Scope::Active; });
}

void Routines::OwnerDespawned(const SceneObject& owner) {
  StopOwned(owner, [](Scope scope, const Component*, const Component*) { return scope != Scope::Exists; });
}

void Routines::OwnerGone(const SceneObject& owner, const Component* component) {
  StopOwned(
      owner, [](Scope, const Component* of, const Component* gone) { return !gone || of == gone; }, component);
}

void Routines::StopGroup(Name group) {
  State& state = Get();
  for (std::uint32_t i = 1; i < state.tasks.size(); i++) {
    if (!At(i).number || At(i).group != group) continue;
    RoutineHandle handle;
    handle.task = i;
    handle.number = At(i).number;
    handle.Stop();
  }
}

void Routines::StopAll() {
  State& state = Get();
  for (std::uint32_t i = 1; i < state.tasks.size(); i++)
    if (At(i).number) End(i, false);
  for (auto* list : {&state.game, &state.real, &state.nextFrame, &state.conditions, &state.endOfFrame, &state.physics})
    list->clear();
}

void Routines::Sleep(Routine::Handle waiting, Until until, float seconds, bool (*test)(void*), void* data) {
  State& state = Get();
  std::uint32_t index = waiting.promise().task;
  Alarm alarm{index, At(index).wait, Time::Frame(), 0, ++state.lastOrder, test, data};
  auto push = [&](std::vector<Alarm>& heap, double now) {
    alarm.due = now + std::max(seconds, 0.f);
    heap.push_back(alarm);
    std::push_heap(heap.begin(), heap.end());
  };
  switch (until) {
    case Until::GameTime:
      return push(state.game, Time::Now());
    case Until::RealTime:
      return push(state.real, Time::RealNow());
    case Until::NextFrame:
      return state.nextFrame.push_back(alarm);
    case Until::EndOfFrame:
      return state.endOfFrame.push_back(alarm);
    case Until::PhysicsStep:
      return state.physics.push_back(alarm);
    case Until::Condition:
      return state.conditions.push_back(alarm);
  }
}

void Routines::BeginPhysicsStep() { std::swap(Get().physics, Get().thisPhysics); }

void Routines::EndPhysicsStep() {
  for (const Alarm& alarm : Get().thisPhysics)
    if (StillWaits(alarm)) Resume(alarm.task);
  Get().thisPhysics.clear();
}

void Routines::ResumeWhatIsDue() {
  State& state = Get();
  auto resumeList = [&](std::vector<Alarm>& list) {
    std::swap(list, state.scratch);
    for (const Alarm& alarm : state.scratch) {
      if (!StillWaits(alarm)) continue;
      bool asks = alarm.test != nullptr, now = alarm.frame != Time::Frame();
      if (now && asks) Guarded(At(alarm.task).owner.Get(), [&] { now = alarm.test(alarm.data); });
      if (now) {
        Resume(alarm.task);
      } else {
        list.push_back(alarm);
      }
    }
    state.scratch.clear();
  };
  resumeList(state.nextFrame);
  for (auto [heap, now] : {std::pair{&state.game, Time::Now()}, std::pair{&state.real, Time::RealNow()}}) {
    std::vector<Alarm> young;  // begun in this frame: not before the next
    while (!heap->empty() && heap->front().due <= now) {
      std::pop_heap(heap->begin(), heap->end());
      Alarm alarm = heap->back();
      heap->pop_back();
      if (!StillWaits(alarm)) continue;
      if (alarm.frame == Time::Frame()) {
        young.push_back(alarm);
      } else {
        Resume(alarm.task);
      }
    }
    for (const Alarm& alarm : young) {
      heap->push_back(alarm);
      std::push_heap(heap->begin(), heap->end());
    }
  }
  resumeList(state.conditions);
}

void Routines::EndFrame() {
  State& state = Get();
  std::swap(state.endOfFrame, state.scratch);
  for (const Alarm& alarm : state.scratch)
    if (StillWaits(alarm)) Resume(alarm.task);
  state.scratch.clear();
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle done) noexcept {
  promise_type& promise = done.promise();
  if (!promise.caller) return std::noop_coroutine();
  At(promise.task).leaf = promise.caller;
  return promise.caller;
}

Routine::Handle Routine::Begin(Handle inner, Handle outer) {
  inner.promise().task = outer.promise().task;
  inner.promise().caller = outer;
  return At(outer.promise().task).leaf = inner;
}

bool RoutineHandle::Awaiter::await_ready() const { return !number || At(target).number != number; }

void RoutineHandle::Awaiter::await_suspend(Routine::Handle waiting) {
  WaitPoint::Add(At(target).ended, waiting, finished);
}

void WaitPoint::Add(WaitPoint& point, Routine::Handle waiting, bool& came) {
  std::uint32_t task = waiting.promise().task;
  point.waiters.push_back({task, At(task).wait, &came});
}

void WaitPoint::End(bool came) {
  if (waiters.empty()) return;
  for (const Waiter& waiter : std::exchange(waiters, {})) {
    if (!At(waiter.task).number || At(waiter.task).wait != waiter.wait) continue;
    *waiter.came = came;
    if (came) {
      Routines::Resume(waiter.task);
    } else {  // whoever gives up is often being taken down: not inside that
      Routines::Sleep(At(waiter.task).leaf, Routines::Until::NextFrame);
    }
  }
}

RoutineHandle Component::Run(Routine routine, Scope scope) {
  return Routines::Start(std::move(routine), Object(), scope, this);
}

RoutineHandle Component::Run(Routine routine) { return Run(std::move(routine), Scope::Life); }

}  // namespace Engine
