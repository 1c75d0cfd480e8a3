#pragma once

#include "engine/draw/pictures.h"
#include "engine/motion/stage.h"

namespace Engine {

// A picture that stands or lies in the world.
class Sprite final : public StagePart {
 public:
  std::string address;  // below Art/
  void Show(Picture other) { picture = other, shown = address; }

  bool isShown = true;
  bool stands = false;  // its feet are on the object's place, not its middle
  bool lies = false;    // on the ground, under all that stands
  Vec2 size;            // in units of the world; 0: as it was drawn
  Colour tint;
  bool grey = false;

  void DrawOnCanvas(DrawList& list, const Affine& place, const Look& look) override;
  DrawRank Rank() const override;

 private:
  void DrawInWorld(DrawList& list, const Affine& lens, int step) override;
  void Draw(DrawList& list, const Affine& place, float unit, const Look& look);

  Picture picture;
  std::string shown;  // the address that led to it
};
COMPONENT(Sprite, drawLayer, drawOrder, address, isShown, stands, lies, grey)

}  // namespace Engine
