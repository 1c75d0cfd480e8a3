#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <type_traits>
#include <utility>

#include "engine/base/name.h"
#include "engine/base/ref.h"

namespace Engine {

class Component;
class SceneObject;

// When a routine ends although it isn't finished. Shared ones survive scenes and test their references themselves.
enum class Scope : std::uint8_t {
  Life,    // with this life of its owner's object: despawned or destroyed
  Active,  // also when the object is switched off
  Exists,  // only when it is destroyed
  Shared,
};

// A function that waits. It is written with co_await, and runs once it is started:
//
//   Routine Tower::Reload() {
//     co_await Wait(1.5f);
//     loaded = true;
//   }
//   Run(Reload());
//
// It runs at once up to its first wait. Dropping a routine destroys its locals, so what must be undone stands in a
// guard object. The compiler frees some temporaries of a co_await expression twice: await named values, and no lambda
// that captures more than plain data.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  struct promise_type {
    std::uint32_t task = 0;
    Handle caller;  // the routine that waits for this one
    std::exception_ptr error;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(Handle done) noexcept;
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };

  explicit Routine(Handle handle) : handle(handle) {}
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Waits for a routine that runs as a part of this one. It must be a named one:
  //   Routine walk = WalkTo(gate);
  //   co_await walk;
  auto operator co_await() & {
    struct Awaiter {
      Handle inner;
      bool await_ready() const { return !inner || inner.done(); }
      Handle await_suspend(Handle outer) const { return Begin(inner, outer); }
      void await_resume() const {
        if (inner && inner.promise().error) std::rethrow_exception(inner.promise().error);
      }
    };
    return Awaiter{handle};
  }

 private:
  friend class Routines;
  static Handle Begin(Handle inner, Handle outer);
  Handle handle;
};

// Names a running routine; harmless once it has ended.
class RoutineHandle {
 public:
  bool IsRunning() const;
  // At once. A routine that stops itself, or is stopped by what it called, still runs on to its next wait.
  void Stop();

  // Waits until that other routine has ended: false if it was stopped or failed meanwhile.
  struct Awaiter {
    std::uint32_t target, number;
    bool finished = true;
    bool await_ready() const;
    void await_suspend(Routine::Handle waiting);
    bool await_resume() const { return finished; }
  };
  Awaiter operator co_await() const { return {task, number}; }

 private:
  friend class Routines;
  std::uint32_t task = 0, number = 0;
};

// Something that may come, or may come no more: an animation's end, an answer. Routines wait for it by co_await and
// learn which of both it was. Freed without having come, it is told as not come.
class WaitPoint {
 public:
  WaitPoint() = default;
  WaitPoint(const WaitPoint&) = delete;
  WaitPoint& operator=(const WaitPoint&) = delete;
  ~WaitPoint() { Abandon(); }

  void Come() { End(true); }
  void Abandon() { End(false); }

  struct Awaiter {
    WaitPoint* point;
    bool came = false;
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle waiting) { Add(*point, waiting, came); }
    bool await_resume() const { return came; }
  };
  Awaiter operator co_await() { return {this}; }

 private:
  struct Waiter {
    std::uint32_t task, wait;
    bool* came;
  };
  friend struct RoutineHandle::Awaiter;
  static void Add(WaitPoint& point, Routine::Handle waiting, bool& came);
  void End(bool came);
  std::vector<Waiter> waiters;
};

class Routines {
 public:
  // Refused, with a log line, when an active owner is asked for and the object isn't active.
  static RoutineHandle Start(Routine routine, SceneObject& owner, Scope scope, Component* component = nullptr);
  // Belongs to nobody. The group's name lets it be stopped with all others of the group.
  static RoutineHandle StartShared(Routine routine, Name group = {});
  static void StopGroup(Name group);

  enum class Until : std::uint8_t { GameTime, RealTime, NextFrame, EndOfFrame, PhysicsStep, Condition };
  // For awaitables: resumes the routine later. `condition` lives in the waiting routine.
  static void Sleep(Routine::Handle waiting, Until until, float seconds = 0, bool (*condition)(void*) = nullptr,
                    void* data = nullptr);

 private:
  friend class Frame;
  friend class Pool;
  friend class SceneObject;
  friend class RoutineHandle;
  friend class WaitPoint;

  static RoutineHandle Begin(std::uint32_t task, Routine routine);
  static void Resume(std::uint32_t task);
  static void End(std::uint32_t task, bool finished);
  static void StopOwned(const SceneObject& owner, bool (*applies)(Scope, const Component*, const Component*),
                        const Component* component = nullptr);
  static void OwnerSwitchedOff(const SceneObject& owner);
  static void OwnerDespawned(const SceneObject& owner);
  static void OwnerGone(const SceneObject& owner, const Component* component);  // none: whatever it owns
  static void BeginPhysicsStep();
  static void EndPhysicsStep();
  static void ResumeWhatIsDue();
  static void EndFrame();
  static void StopAll();
};

namespace Detail {

struct Sleep {
  Routines::Until until;
  float seconds;
  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle waiting) const { Routines::Sleep(waiting, until, seconds); }
  void await_resume() const {}
};

template <class Test>
struct SleepUntil {
  static_assert(std::is_trivially_destructible_v<Test>,
                "capture plain data only: the compiler may free the rest twice");
  Test test;
  bool await_ready() { return test(); }
  void await_suspend(Routine::Handle waiting) {
    Routines::Sleep(
        waiting, Routines::Until::Condition, 0, [](void* data) { return (*static_cast<Test*>(data))(); }, &test);
  }
  void await_resume() const {}
};

}  // namespace Detail

// A wait for a time, also for none, ends in a later frame.
inline Detail::Sleep Wait(float gameSeconds) { return {Routines::Until::GameTime, gameSeconds}; }
inline Detail::Sleep WaitReal(float seconds) { return {Routines::Until::RealTime, seconds}; }
inline Detail::Sleep NextFrame() { return {Routines::Until::NextFrame, 0}; }
inline Detail::Sleep EndOfFrame() { return {Routines::Until::EndOfFrame, 0}; }
// Until a whole physics step, its contacts included, has passed.
inline Detail::Sleep PhysicsStep() { return {Routines::Until::PhysicsStep, 0}; }
// Asks once a frame.
template <class Test>
Detail::SleepUntil<Test> Until(Test test) {
  return {test};
}

}  // namespace Engine
