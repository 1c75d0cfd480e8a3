#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/guard.h"

namespace Engine {

// A notification list. Emitting calls those who listened before it, in order; one that was removed meanwhile is
// skipped, one that was added waits for the next. Listeners of a destroyed owner are gone. Handlers may do anything to
// the list but free it: what holds one is freed at the end of a frame.
template <class... Args>
class Signal {
 public:
  using Handler = std::function<void(Args...)>;
  using Id = std::uint32_t;

  Signal() = default;
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  // With an owner the handler is dropped when the owner is destroyed.
  Id Add(const Tracked* owner, Handler handler) {
    listeners.push_back(std::make_unique<Listener>(Listener{++lastId, owner, owner != nullptr, std::move(handler)}));
    return lastId;
  }
  Id Add(Handler handler) { return Add(nullptr, std::move(handler)); }

  // The handler alone remains.
  Id Set(const Tracked* owner, Handler handler) { return Clear(), Add(owner, std::move(handler)); }
  Id Set(Handler handler) { return Set(nullptr, std::move(handler)); }

  void Remove(Id id) {
    RemoveIf([&](const Listener& one) { return one.id == id; });
  }
  void RemoveOwner(const Tracked* owner) {
    RemoveIf([&](const Listener& one) { return one.owned && one.owner == owner; });
  }
  void Clear() {
    RemoveIf([](const Listener&) { return true; });
  }
  int Count() const {
    return int(std::count_if(listeners.begin(), listeners.end(), [](const auto& one) { return one->id != 0; }));
  }
  bool Empty() const { return Count() == 0; }

  void Emit(Args... args) {
    if (listeners.empty()) return;
    depth++;
    Id newest = lastId;
    for (std::size_t i = 0; i < listeners.size(); i++) {
      Listener& one = *listeners[i];
      if (one.id > newest) break;
      if (!one.id) continue;
      const Tracked* owner = one.owner.Get();
      if (one.owned && (!owner || owner->IsGone())) {
        one.id = 0, dirty = true;
        continue;
      }
      Guarded(owner, [&] { one.handler(args...); });
    }
    depth--;
    Tidy();
  }
  void operator()(Args... args) { Emit(args...); }

 private:
  struct Listener {
    Id id;  // 0: removed
    Ref<const Tracked> owner;
    bool owned;
    Handler handler;
  };

  template <class Test>
  void RemoveIf(Test test) {
    for (auto& one : listeners)
      if (one->id && test(*one)) one->id = 0, dirty = true;
    Tidy();
  }
  void Tidy() {
    if (depth || !dirty) return;
    dirty = false;
    // The handlers' own destructors may come back here, so they go last.
    std::vector<std::unique_ptr<Listener>> kept, removed;
    for (auto& one : listeners) (one->id ? kept : removed).push_back(std::move(one));
    listeners = std::move(kept);
  }

  std::vector<std::unique_ptr<Listener>> listeners;
  Id lastId = 0;
  int depth = 0;
  bool dirty = false;
};

}  // namespace Engine
