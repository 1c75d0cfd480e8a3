#pragma once

#include "game/core/services/singleton.h"

namespace Invoke {

using Engine::Name;
using Engine::Tracked;

// Calls that come later, or again and again, in game time. They belong to a caller, and a caller has one call for each
// slot name: asking again replaces it. Requests take effect at the start of the next frame's round. A caller that was
// destroyed, or that the pool has handed out again, is called no more; who is only switched off cancels its calls.
class IInvoke {
 public:
  using Call = std::function<void()>;

  virtual ~IInvoke() = default;
  virtual void CancelInvoke(const Tracked& caller) = 0;
  virtual void CancelInvoke(const Tracked& caller, Name slot) = 0;
  // Without a delay it runs at once, inside this call, and replaces nothing.
  virtual void Invoke(const Tracked& caller, Name slot, Call call, float delay) = 0;
  // At most once a frame.
  virtual void InvokeRepeating(const Tracked& caller, Name slot, Call call, float delay, float interval) = 0;
};

class InvokeCallbackUtils : public Drevan::Singleton<InvokeCallbackUtils>, public IInvoke {
 public:
  static constexpr int order = -200;

  void CancelInvoke(const Tracked& caller) override;
  void CancelInvoke(const Tracked& caller, Name slot) override;
  void Invoke(const Tracked& caller, Name slot, Call call, float delay) override;
  void InvokeRepeating(const Tracked& caller, Name slot, Call call, float delay, float interval) override;

  void OnUpdate() override;

 private:
  struct Action {
    Name slot;
    Call call;
    float left;
    std::optional<float> interval;  // of a repeating one
  };
  struct Caller {
    Engine::LifeRef<const Tracked> who;
    std::vector<Action> actions;
  };
  struct Request {
    Engine::LifeRef<const Tracked> who;
    std::uint32_t caller;
    Name slot;  // none: all of them
    std::optional<Action> action;
  };
  void Ask(const Tracked& caller, Name slot, std::optional<Action> action);
  void Apply(Request& request);

  std::map<std::uint32_t, Caller> invokes;  // by the caller's life
  std::vector<Request> requests;
};

// The way to the one scheduler:
//   Invoke::InvokeProxy::Iinvoke().Invoke(*this, "Reload", [this] { Reload(); }, 1.5f);
class InvokeProxy {
 public:
  static IInvoke& Iinvoke();
};

}  // namespace Invoke
