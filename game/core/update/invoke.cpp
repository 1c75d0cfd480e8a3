#include "game/core/update/invoke.h"

#include "engine/base/guard.h"

namespace Invoke {

void InvokeCallbackUtils::Ask(const Tracked& caller, Name slot, std::optional<Action> action) {
  requests.push_back({caller, caller.LifeId(), slot, std::move(action)});
}

void InvokeCallbackUtils::CancelInvoke(const Tracked& caller) { Ask(caller, {}, std::nullopt); }

void InvokeCallbackUtils::CancelInvoke(const Tracked& caller, Name slot) { Ask(caller, slot, std::nullopt); }

void InvokeCallbackUtils::Invoke(const Tracked& caller, Name slot, Call call, float delay) {
  if (!call) return;
  if (delay <= 0) return Engine::Guarded(&caller, call);
  Ask(caller, slot, Action{slot, std::move(call), delay, std::nullopt});
}

void InvokeCallbackUtils::InvokeRepeating(const Tracked& caller, Name slot, Call call, float delay, float interval) {
  if (call) Ask(caller, slot, Action{slot, std::move(call), delay, interval});
}

void InvokeCallbackUtils::Apply(Request& request) {
  auto found = invokes.find(request.caller);
  bool all = !request.action && !request.slot;
  if (found != invokes.end())
    std::erase_if(found->second.actions, [&](const Action& one) { return all || one.slot == request.slot; });
  if (!request.action) return;
  Caller& caller = invokes[request.caller];
  caller.who = request.who;
  caller.actions.push_back(std::move(*request.action));
}

void InvokeCallbackUtils::OnUpdate() {
  for (Request& request : std::exchange(requests, {})) Apply(request);

  // Calls may only add requests, so the lists stay as they are until an entry is taken out here.
  const float delta = Engine::Time::Delta();
  for (auto it = invokes.begin(); it != invokes.end();) {
    auto& [who, actions] = it->second;
    for (std::size_t i = actions.size(); i-- > 0;) {
      const Tracked* caller = who.Get();
      if (!caller || caller->IsGone()) {
        actions.clear();
        break;
      }
      Action& action = actions[i];
      if ((action.left -= delta) > 0) continue;
      if (action.interval) action.left = *action.interval;
      Engine::Guarded(caller, action.call);
      if (!action.interval) actions.erase(actions.begin() + std::ptrdiff_t(i));
    }
    it = actions.empty() ? invokes.erase(it) : std::next(it);
  }
}

IInvoke& InvokeProxy::Iinvoke() {
  // While the program ends nothing is due any more, so what is still asked for goes nowhere.
  struct Nowhere : IInvoke {
    void CancelInvoke(const Tracked&) override {}
    void CancelInvoke(const Tracked&, Name) override {}
    void Invoke(const Tracked& caller, Name, Call call, float delay) override {
      if (call && delay <= 0) Engine::Guarded(&caller, call);
    }
    void InvokeRepeating(const Tracked&, Name, Call, float, float) override {}
  };
  static Nowhere nowhere;
  InvokeCallbackUtils* found = InvokeCallbackUtils::Instance();
  return found ? static_cast<IInvoke&>(*found) : nowhere;
}

}  // namespace Invoke
