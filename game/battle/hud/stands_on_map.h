#pragma once

#include "engine/object/fields.h"

namespace Drevan {

// Keeps a widget on a place of the map, whatever the battle's camera shows. What would leave the screen stays at its
// edge.
class StandsOnMap final : public Engine::Component {
 public:
  static constexpr int order = 850;  // after the camera, before the canvas

  Engine::Vec2 place;
  Engine::Vec2 above;                   // units that it stands away from there, y up
  std::optional<Engine::Edges> within;  // units from its middle to each edge of the screen, at least

  // Puts a widget there at once.
  static StandsOnMap& Put(Engine::SceneObject& widget, Engine::Vec2 place);
  void Follow();

  void OnEnable() override { Follow(); }
  void OnLateUpdate() override { Follow(); }
};
COMPONENT(StandsOnMap)

}  // namespace Drevan
