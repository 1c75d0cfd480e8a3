#pragma once

#include "game/battle/flow/landscape/scenery.h"

namespace Engine {
class DrawList;
}

namespace Drevan {

// What lives in a landscape, a little: smoke, sails, what floats, a lamp's flicker, now and then a leaf. It follows
// from the time alone.
class Breath {
 public:
  Breath(float time, Engine::DrawList& list, const Engine::Affine& lens, Engine::Colour light)
      : time(time), list(list), lens(lens), light(light) {}

  static Scenery::Thing Moved(Scenery::Thing thing, float time);  // floats about its place
  void Draw(const Scenery::Thing& thing) const;                   // over the thing itself

 private:
  void DrawPicture(std::string_view address, Engine::Vec2 place, float size, Engine::Colour tint, float turn = 0) const;
  void Smoke(const Scenery::Thing& house) const;
  void Turn(const Scenery::Thing& mill) const;
  void Flicker(const Scenery::Thing& lamp) const;
  void Leaf(const Scenery::Thing& tree) const;

  float time;
  Engine::DrawList& list;
  const Engine::Affine& lens;
  Engine::Colour light;  // of the hour
};

}  // namespace Drevan
