#pragma once

#include <memory>

#include "game/battle/flow/landscape/scenery.h"

namespace Engine {
class DrawList;
}

namespace Drevan {

// How a map looks. Made when it is first shown, and kept for all battles on it.
struct MapPicture {
  // A file of Maps/, by day or by night.
  explicit MapPicture(const std::string& name, bool isNight = false);
  static std::shared_ptr<const MapPicture> Of(const std::string& name, bool isNight = false);

  // `lens` leads from the world to pixels. The ground is painted once for the size at which the whole map is seen, and
  // only stretched when the camera comes nearer.
  void DrawGround(Engine::DrawList& list, const Engine::Affine& lens, bool areLampsLit = true) const;
  // It lives by the time; at 0 it is still.
  void DrawThing(Engine::DrawList& list, const Engine::Affine& lens, const Scenery::Thing& thing, float time = 0) const;

  std::vector<Scenery::Thing> standing;

 private:
  struct Ground {
    Engine::Rect area;  // of the world
    Engine::Picture picture;
  };
  void DrawLight(Engine::DrawList& list, const Engine::Affine& lens) const;

  Ground usual, whole;  // as most screens show it, and with all that others see around it
  bool isNight;
};

}  // namespace Drevan
