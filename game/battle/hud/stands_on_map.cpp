#include "game/battle/hud/stands_on_map.h"

#include "engine/widgets/canvas.h"

namespace Drevan {

using namespace Engine;

// What a battle's window shows in its corners, in units, with room for the mark around it.
static constexpr float room = 70;
static constexpr Vec2 upperLeft{324 + room, 272 + room}, upperRight{260 + room, 128 + room},
    lowerLeft{480 + room, 184 + room + 34}, lowerRight{490 + room, 168 + room + 34};

// Out of a corner by the shorter way.
static Vec2 SpareCorners(Vec2 at, Vec2 screen) {
  const bool isLeft = at.x < screen.x / 2, isUpper = at.y < screen.y / 2;
  const Vec2 corner = isUpper ? (isLeft ? upperLeft : upperRight) : (isLeft ? lowerLeft : lowerRight);
  const Vec2 away{isLeft ? at.x : screen.x - at.x, isUpper ? at.y : screen.y - at.y};
  if (away.x >= corner.x || away.y >= corner.y) return at;
  if (corner.x - away.x < corner.y - away.y)
    at.x = isLeft ? corner.x : screen.x - corner.x;
  else
    at.y = isUpper ? corner.y : screen.y - corner.y;
  return at;
}

void StandsOnMap::PutAtEdge(SceneObject& widget, Vec2 place) {
  widget.GetOrAdd<StandsOnMap>().sparesCorners = true;
  Put(widget, place, {94, 94, 94, 94});
}

void StandsOnMap::Put(SceneObject& widget, Vec2 place, const Edges& within, float above) {
  auto& stands = widget.GetOrAdd<StandsOnMap>();
  stands.place = place;
  stands.within = within;
  stands.above = above;
  stands.Follow();
}

void StandsOnMap::Follow() {
  const Camera* battle = Camera::Main();
  const Canvas* canvas = Object().GetInParents<Canvas>();
  const Camera* eye = canvas ? canvas->GetCamera() : nullptr;
  if (!battle || !eye) return;
  const float unit = canvas->PixelsPerUnit();
  const Vec2 glass = Glass::Size();
  const Edges& unsafe = Glass::Unsafe();
  Vec2 pixel = battle->ToScreen(place) - Vec2{0, above * unit};
  pixel.x = std::clamp(pixel.x, unsafe.left + within.left * unit, glass.x - unsafe.right - within.right * unit);
  pixel.y = std::clamp(pixel.y, unsafe.top + within.top * unit, glass.y - unsafe.bottom - within.bottom * unit);
  if (sparesCorners) {
    const Vec2 origin{unsafe.left, unsafe.top};
    const Vec2 safe = glass - origin - Vec2{unsafe.right, unsafe.bottom};
    pixel = origin + SpareCorners((pixel - origin) / unit, safe / unit) * unit;
  }
  Object().SetPosition({eye->ToWorld(pixel).Flat(), Position().z});
}

}  // namespace Drevan
