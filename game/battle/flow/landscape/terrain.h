#pragma once

#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/vec.h"

namespace Drevan {

// What a battle map's ground consists of, by the map's file and its region's colours.
class Terrain {
 public:
  using Points = std::vector<Engine::Vec2>;
  struct Road {
    Points line;  // its middle
    float width;
    std::string surface;
  };

  Terrain(Engine::Json map, Engine::Json regions);

  // A setting of the map, or else of its region.
  Engine::Json Setting(std::string_view key) const;
  std::string Text(std::string_view key, std::string_view none) const { return Setting(key).Text(none); }
  std::string Colour(const char* key) const { return region[key].Text(); }
  std::string Colour(const char* key, int step) const { return region[key][step].Text(); }

  // Land, water or a ledge. What leaves the map at a side goes on there, for long screens.
  Points Shape(const Engine::Json& list) const;
  float RoadDistance(Engine::Vec2 place) const;  // from the edge of the nearest one; negative on it
  float Inland(Engine::Vec2 place) const;        // how deep inside the clearing; negative outside
  bool IsWet(Engine::Vec2 place, float margin = 0) const;
  bool IsWall(Engine::Vec2 place) const;  // of the rock around the clearing

  static constexpr float wallHeight = 0.85f;

  Engine::Json map, regions, region;
  // The border holds what belongs to the battle; screens of other shapes see more, so more is painted.
  Engine::Rect border, painted;
  std::vector<Road> roads, rivers;
  std::vector<Points> ponds, lands;
};

Engine::Json ReadMap(const std::string& name);  // its file
float DistanceToPath(Engine::Vec2 place, const Terrain::Points& path, bool closed = false);
Terrain::Points ReadPoints(const Engine::Json& list);
inline Engine::Vec2 ReadPoint(const Engine::Json& list) { return {list[0].Float(), list[1].Float()}; }

}  // namespace Drevan
