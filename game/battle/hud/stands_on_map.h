#pragma once

#include <array>

#include "engine/object/fields.h"

namespace Drevan {

// Keeps a widget on a place of the map, whatever the battle's camera shows. What would leave the screen stays at its
// edge.
class StandsOnMap final : public Engine::Component {
 public:
  static constexpr int order = 850;  // after the camera, before the canvas
  // What a battle's window shows, in units.
  static constexpr float topRow = 164;                // counters, news and offers
  static constexpr Engine::Vec2 spellBook{160, 600};  // open, with three spells, in the lower right corner
  static constexpr Engine::Vec2 counters{410, 172}, buttons{260, 128};  // in the upper corners
  static constexpr float gap = 8;                                       // beside these

  // Puts a widget so many units above a place. Its middle keeps so far away from each edge of the screen.
  static void Put(Engine::SceneObject& widget, Engine::Vec2 place, const Engine::Edges& within, float above = 0);
  // The same for a round mark where a road meets the edge: it leaves the corners to the counters and buttons there,
  // tower spots free, and if it has to move for them the road as well.
  static void PutAtEdge(Engine::SceneObject& widget, Engine::Vec2 place);
  static constexpr Engine::Edges atEdge{94, topRow, 94, 94};  // which it keeps from each edge of the screen
  // Where that mark would stand on a screen of this size, if its road meets the edge here. All is in units.
  static Engine::Vec2 PlaceAtEdge(Engine::Vec2 at, Engine::Vec2 screen, const std::vector<Engine::Vec2>& spots,
                                  const std::vector<Engine::Vec2>& roads);
  static bool HidesPeople(Engine::Vec2 mark, const std::vector<Engine::Vec2>& roads);
  // How far a box has to go down, in units of a screen of this size, to leave the corners alone.
  static float OutOfCorners(const Engine::Rect& box, Engine::Vec2 screen);

  void OnEnable() override { Follow(); }
  void OnLateUpdate() override { Follow(); }

 private:
  void Follow();

  Engine::Vec2 place;
  Engine::Edges within;
  float above = 0;
  bool isAtEdge = false;
  std::vector<Engine::Vec2> spots, seenSpots, roads, seenRoads;  // on the map, on the screen
  std::array<Engine::Vec2, 4> knownView{};                       // for which this place beside them was found
  Engine::Vec2 found;
};
COMPONENT(StandsOnMap)

}  // namespace Drevan
