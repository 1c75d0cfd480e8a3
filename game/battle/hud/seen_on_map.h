#pragma once

#include <string_view>

#include "engine/base/ref.h"

namespace Engine {
class SceneObject;
}

namespace Drevan {

// Something from the pool that is on the map as long as something is selected: a ring under a hero, a circle. Each
// time it is another one, since others take from the same pool.
class SeenOnMap {
 public:
  SeenOnMap() = default;
  SeenOnMap(const SeenOnMap&) = delete;
  SeenOnMap& operator=(const SeenOnMap&) = delete;
  ~SeenOnMap() { Hide(); }

  // One of GamePlays/Others. None when the app package lacks it.
  Engine::SceneObject* Show(std::string_view name, Engine::SceneObject* parent = nullptr);
  void Hide();

 private:
  Engine::LifeRef<Engine::SceneObject> object;
};

}  // namespace Drevan
