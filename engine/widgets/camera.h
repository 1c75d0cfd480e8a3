#pragma once

#include "engine/base/vec.h"
#include "engine/object/fields.h"

namespace Engine {

// What everything is shown on: its size and what notches and rounded corners hide of it, in pixels. Whoever opens the
// window says it.
class Glass {
 public:
  static Vec2 Size();
  static const Edges& Unsafe();
  static void Set(Vec2 size, const Edges& unsafe = {});
};

// Looks at the world straight on. Pixels are counted from the upper left corner, y down.
class Camera final : public Component {
 public:
  float size = 5.76f;      // half the height that it shows, in units of the world
  bool isMain = false;     // what code means by "the camera" while it is on
  bool seesWorld = false;  // draws the world, as the main one does; others only draw their canvases

  Vec2 ToScreen(Vec3 place) const { return Lens()(place.Flat()); }
  Vec3 ToWorld(Vec2 pixel) const { return {Lens().Inverse()(pixel), Position().z}; }
  float PixelsPerUnit() const { return Glass::Size().y / (2 * size); }
  Affine Lens() const;  // from the world to pixels
  Rect View() const;    // what it shows of the world

  static Camera* Main();
  static Camera* OfWorld();  // the last that was switched on of those that see it

  void OnEnable() override;
  void OnDisable() override;
};
COMPONENT(Camera, size, isMain, seesWorld)

}  // namespace Engine
