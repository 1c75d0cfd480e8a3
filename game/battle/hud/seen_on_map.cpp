#include "game/battle/hud/seen_on_map.h"

#include "engine/object/pool.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

Engine::SceneObject* SeenOnMap::Show(std::string_view name, Engine::SceneObject* parent) {
  if (object) return object.Get();
  Engine::SceneObject* made = ResourceUtils::GetUnitOther(name, parent);
  if (made) object = *made;
  return made;
}

void SeenOnMap::Hide() {
  if (object) Engine::Pool::Despawn(*object);
  object = {};
}

}  // namespace Drevan
