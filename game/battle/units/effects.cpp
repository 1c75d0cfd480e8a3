#include "game/battle/units/effects.h"

#include "game/core/base/math_utils.h"

namespace Drevan {

using namespace Engine;

EffectLink::EffectLink(std::string_view path)
    : link(path.empty() ? std::string() : "Art/Prefabs/VFX/" + std::string(path)) {}

SceneObject* EffectLink::Show(Vec2 place, SceneObject* parent) const {
  const Template* found = link.Find();
  const float depth = parent ? 0 : UnitPositionUtils::ComputeZCoordinateFollowYCoordinate(place.y);
  return found ? &Pool::Spawn(*found, {place, depth}, 0, parent) : nullptr;
}

}  // namespace Drevan
