#pragma once

#include "engine/sound/from.h"
#include "engine/widgets/camera.h"

namespace Drevan {

// What begins to sound while it lives is heard from a place of the battle.
class HeardAt : Engine::Sound::From {
 public:
  explicit HeardAt(Engine::Vec2 place) : From(SideOf(place)) {}

  // Never from one side alone.
  static float SideOf(Engine::Vec2 place) {
    const Engine::Camera* camera = Engine::Camera::Main();
    if (!camera) return 0;
    const Engine::Rect view = camera->View();
    return 0.7f * (place.x - view.Middle().x) / (view.w / 2);
  }
};

}  // namespace Drevan
