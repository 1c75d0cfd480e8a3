#pragma once

#include "engine/base/vec.h"

namespace Engine {

// What a camera sees, and where that shows on the screen. This is the one place where the world, y up and turned
// counter-clockwise, becomes pixels, y down and turned clockwise.
struct View {
  Vec2 middle;            // of what is seen, in the world
  float height = 11.52f;  // of what is seen
  Rect screen;            // pixels

  // Pixels of the screen for one of a drawing.
  float Zoom() const { return screen.h / (height * pixelsPerUnit); }

  Vec2 ToScreen(Vec2 place) const {
    return screen.Middle() + Vec2{place.x - middle.x, middle.y - place.y} * (screen.h / height);
  }
  Vec2 ToWorld(Vec2 pixel) const {
    Vec2 off = (pixel - screen.Middle()) * (height / screen.h);
    return {middle.x + off.x, middle.y - off.y};
  }

  // From a drawing to the screen, so that its point `pivot` lies at a place of the world. A negative scale mirrors.
  Affine Place(Vec2 at, Vec2 pivot, float degrees = 0, Vec2 scale = {1, 1}) const {
    return Affine::Of(ToScreen(at), -degrees, scale * Zoom()) * Affine{1, 0, 0, 1, -pivot.x, -pivot.y};
  }
};

}  // namespace Engine
