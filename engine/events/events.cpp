/*
 * Keeps one signal, its listeners and the last payload for each event name, and a list of delayed
 * emits. Handlers take no arguments: Emit stores the payload first, and they fetch it through Last
 * while the signal runs. The listener list mirrors the signal, so that a repeated Listen can be
 * noticed and a single handler removed; both must change together.
 */
#include "engine/events/events.h"

#include <deque>

#include "engine/base/signal.h"
#include "engine/base/silence.h"
#include "engine/time/frame.h"

namespace Engine {

namespace {

struct Late {
  double due;
  Name name;
  Payload payload;
};

}  // namespace

struct EventState {
  struct Listener {
    Ref<const Tracked> owner;
    Events::Handler key;
    Signal<>::Id id;
  };
  struct Event {
    Signal<> signal;
    std::vector<Listener> listeners;
    Payload last;
    const Payload* current = nullptr;  // of the emit that is being heard
  };

  // A deque keeps its elements in place as it grows, so the reference held by Emit stays good when
  // a handler uses a new name.
  std::deque<Event> all;  // by the name's number
  std::vector<Late> late;

  Event& Of(Name name) {
    while (all.size() <= name.Id()) all.emplace_back();
    return all[name.Id()];
  }
};

static EventState& Whole() {
  // Never destroyed, so owners that go at program exit can still call in.
  static EventState& state = *new EventState;
  return state;
}

void Events::Add(Name name, const Tracked* owner, Handler key, std::function<void()> act) {
  EventState::Event& event = Whole().Of(name);
  std::erase_if(event.listeners, [](const auto& one) { return !one.owner || one.owner->IsGone(); });
  for (const auto& one : event.listeners)
    if (one.owner == owner && one.key == key) return;
  event.listeners.push_back({owner, key, event.signal.Add(owner, std::move(act))});
}

void Events::Remove(Name name, const Tracked* owner, Handler key) {
  EventState::Event& event = Whole().Of(name);
  std::erase_if(event.listeners, [&](const auto& one) {
    if (one.owner != owner || one.key != key) return false;
    event.signal.Remove(one.id);
    return true;
  });
}

void Events::Stop(Name name, const Tracked* owner) {
  EventState::Event& event = Whole().Of(name);
  event.signal.RemoveOwner(owner);
  std::erase_if(event.listeners, [&](const auto& one) { return one.owner == owner; });
}

void Events::StopAll(const Tracked* owner) {
  for (EventState::Event& event : Whole().all) {
    event.signal.RemoveOwner(owner);
    std::erase_if(event.listeners, [&](const auto& one) { return one.owner == owner; });
  }
}

void Events::Emit(Name name, Payload payload) {
  EventState::Event& event = Whole().Of(name);
  event.last = payload;
  // Emits of one name may nest. If a handler for payload 1 emits 2, Last gives 2 inside and 1
  // again afterwards, though `last` stays 2. Under Silence the payload is kept but nobody is
  // called.
  const Payload* outer = std::exchange(event.current, &payload);
  if (!Silence::Reigns()) event.signal.Emit();
  event.current = outer;
}

void Events::Emit(Name name, Payload payload, float delay) {
  if (delay <= 0) return Emit(name, std::move(payload));
  Whole().late.push_back({Time::Now() + delay, name, std::move(payload)});
}

void Events::Set(Name name, Payload payload) { Whole().Of(name).last = std::move(payload); }

const Payload& Events::Last(Name name) {
  const EventState::Event& event = Whole().Of(name);
  return event.current ? *event.current : event.last;
}

void Events::EmitWhatIsDue() {
  auto& late = Whole().late;
  if (late.empty()) return;
  // Taken out before any handler runs, as a handler may add to `late`. They go out in the order
  // they were queued, not by due time.
  std::vector<Late> due;
  std::erase_if(late, [&](Late& one) {
    if (one.due > Time::Now()) return false;
    due.push_back(std::move(one));
    return true;
  });
  for (Late& one : due) Emit(one.name, std::move(one.payload));
}

void Events::EmitAllPending() {
  // The list is emptied first, so what handlers queue meanwhile waits for a later call.
  for (Late& one : std::exchange(Whole().late, {})) Emit(one.name, std::move(one.payload));
}

void Events::Clear() {
  Whole().all.clear();
  Whole().late.clear();
}

}  // namespace Engine
