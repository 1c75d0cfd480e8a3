#pragma once

#include "engine/base/vec.h"
#include "engine/object/component.h"

namespace Drevan {

class Dummy;

// Walks a unit across the open ground of the map, round its corners, at the speed that its stats say.
class PathAgentMove final : public Engine::Component {
 public:
  using Callback = std::function<void(bool reached)>;

  // False when there is no way, or no ground at all; the callback has heard it then. A goal beside the ground becomes
  // the nearest place on its edge. Sent to where it is going already it keeps its way and tells the new callback.
  bool SetDestination(Engine::Vec2 goal, Callback callback = nullptr);
  // The callback hears that the goal wasn't reached.
  void Stop();
  bool HasPath() const { return next < path.size(); }
  static bool IsPointValidOnMap(Engine::Vec2 point);

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  void End(bool reached);

  Dummy* owner = nullptr;
  std::vector<Engine::Vec2> path;
  std::size_t next = 0;
  Engine::Vec2 goal;
  Callback callback;
};

}  // namespace Drevan
