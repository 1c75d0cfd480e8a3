#pragma once

#include <memory>

#include "engine/draw/draw_list.h"
#include "engine/motion/cutout.h"
#include "engine/motion/skeleton_state.h"

namespace Engine {

// A drawing whose parts are bound to the motions of a skeleton. All units that look alike share one.
class Figure {
 public:
  Figure(std::shared_ptr<const SkeletonAsset> skeleton, std::size_t picture, const std::string& address,
         Pictures& pictures);

  const Cutout::Clip* ClipOf(const Animation& animation) const;  // none for an unknown motion

  const std::shared_ptr<const SkeletonAsset> skeleton;
  std::optional<Cutout::Figure> bones;  // none without its drawing; the first is the whole, the others are the parts
  std::vector<Picture> parts;           // in drawing order
  Affine toObject;                      // from the drawing's pixels, y down, to the same size with y up and feet at 0
  std::size_t front = 0;                // parts from here on hide who stands in a building
  std::vector<Vec2> stands;             // where their feet are, the nearest first; in the space of toObject

 private:
  mutable std::map<const Animation*, std::unique_ptr<Cutout::Clip>> clips;  // made when they are first shown
};

// What is seen of one skeleton. Its pose passes softly from one animation to the next.
class SkeletonView {
 public:
  enum class Parts : std::uint8_t { All, Behind, Front };  // of who stands in a building

  // `place` leads from the object's own space to pixels; `size` is how much of it a pixel of the drawing takes.
  void Draw(const SkeletonState& state, DrawList& list, const Affine& place, float size, const Look& look = {},
            Parts which = Parts::All);

  // The one that would be drawn now.
  static const Figure* FigureOf(const SkeletonState& state);

 private:
  bool Pose(const SkeletonState& state);

  const Figure* figure = nullptr;
  std::uint32_t changes = 0;
  std::vector<Cutout::Offset> pose, before, above;
  std::vector<Cutout::Placement> placements;
};

}  // namespace Engine
