#pragma once

#include <vector>

#include "game/core/services/singleton.h"

namespace Corvel::Update {

class GlobalUpdateSystem;

// Whoever wants one call a frame joins the global update list while it is enabled.
class IUpdateSystem {
 public:
  IUpdateSystem() = default;
  IUpdateSystem(const IUpdateSystem&) = delete;
  IUpdateSystem& operator=(const IUpdateSystem&) = delete;
  virtual ~IUpdateSystem();
  virtual void OnUpdate(float deltaTime) = 0;

 private:
  friend class GlobalUpdateSystem;
  GlobalUpdateSystem* hub = nullptr;  // the one in whose lists it stands, or stood
  int ticking = 0, joining = 0;       // how often
  bool leaving = false;
};

// Calls all its clients once a frame, in the order in which they joined. Joining and leaving take effect at the start
// of the next frame's round, so nobody changes the list while it is walked.
class GlobalUpdateSystem : public Drevan::Singleton<GlobalUpdateSystem> {
 public:
  static constexpr int order = -100;  // deferred calls come first, everything else after

  // For a client's enable and disable callbacks: the registered hub, if there is one.
  static void Join(IUpdateSystem& client);
  static void Leave(IUpdateSystem& client);

  void Add(IUpdateSystem& client);
  void Remove(IUpdateSystem& client);
  bool Contains(const IUpdateSystem& client) const { return client.hub == this && client.ticking > 0; }
  int Count() const;  // for whoever looks for what was never taken out

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  friend class IUpdateSystem;
  void Forget(IUpdateSystem& client);

  std::vector<IUpdateSystem*> updates, removes, adds;  // who was destroyed leaves a hole in the first
};

}  // namespace Corvel::Update

namespace Drevan {
using Corvel::Update::GlobalUpdateSystem;
using Corvel::Update::IUpdateSystem;
}  // namespace Drevan
