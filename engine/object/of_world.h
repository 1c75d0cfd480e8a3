#pragma once

#include "engine/object/scenes.h"

namespace Engine {

// What is made or noted while a world runs, and gone with it: the next one begins with an empty value.
template <class T>
class OfWorld {
 public:
  T& operator*() {
    if (!world) {
      value = T();
      world = Scenes::Persistent();
    }
    return value;
  }
  T* operator->() { return &**this; }

 private:
  T value{};
  Ref<SceneObject> world;  // of which that object is a part from the beginning to the end
};

}  // namespace Engine
