#include "game/battle/hud/tap_marker.h"

#include "engine/time/tween.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

void ShowTapMarker(std::string_view marker, Vec2 place) {
  SceneObject* object = ResourceUtils::GetVfx("Units", marker, place);
  if (!object) return;
  Tweens::KillAll(*object);
  Tweens::Punch(*object, {0.5f, 0.5f}, 0.5f, 10, {});
}

}  // namespace Drevan
