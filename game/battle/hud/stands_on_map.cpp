#include "game/battle/hud/stands_on_map.h"

#include "engine/widgets/canvas.h"

namespace Drevan {

using namespace Engine;

StandsOnMap& StandsOnMap::Put(SceneObject& widget, Vec2 place) {
  auto& stands = widget.GetOrAdd<StandsOnMap>();
  stands.place = place;
  stands.Follow();
  return stands;
}

void StandsOnMap::Follow() {
  const Camera* battle = Camera::Main();
  const Canvas* canvas = Object().GetInParents<Canvas>();
  const Camera* eye = canvas ? canvas->GetCamera() : nullptr;
  if (!battle || !eye) return;
  const float unit = canvas->PixelsPerUnit();
  Vec2 pixel = battle->ToScreen(place) + Vec2{above.x, -above.y} * unit;
  if (within) {
    const Vec2 glass = Glass::Size();
    const Edges &unsafe = Glass::Unsafe(), &keep = *within;
    pixel.x = std::clamp(pixel.x, unsafe.left + keep.left * unit, glass.x - unsafe.right - keep.right * unit);
    pixel.y = std::clamp(pixel.y, unsafe.top + keep.top * unit, glass.y - unsafe.bottom - keep.bottom * unit);
  }
  Object().SetPosition({eye->ToWorld(pixel).Flat(), Position().z});
}

}  // namespace Drevan
