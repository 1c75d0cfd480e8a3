#pragma once

#include "engine/object/fields.h"
#include "engine/paths/walkable_ground.h"
#include "game/battle/flow/line_controller.h"

namespace Engine {
class Json;
}

namespace Drevan::Map {

// A side of the screen.
NAMED_ENUM(Location, Top, Bottom, Left, Right)

// The place beside which the button stands that calls a lane's next wave.
class PointCallSpawn final : public Engine::Component {
 public:
  Location location = Location::Top;
  int laneId = 0;
};
COMPONENT(PointCallSpawn, location, laneId)

// What a battle reads of a map's file. Read once, and shared by all battles there.
struct MapFile {
  explicit MapFile(const Engine::Json& map);
  static const MapFile& Get(const std::string& name);  // throws a FileError

  std::string region;
  Engine::Rect border;  // of what the camera may show
  std::vector<LineController> lines;
  std::vector<Engine::Vec2> heroes;  // where they begin
  Engine::Vec2 lamp;                 // that they guard, on the maps that have one
  Engine::WalkableGround ground;

  struct Boss {
    int id = 0;  // 0: the map has none
    Engine::Vec2 place{};
    Engine::Vec2 rise{};  // where he comes out of the ground
    int line = 0;
    std::vector<Boss> followers{};
    std::vector<Engine::Vec2> loaders{};  // places of those who help him
  };
  Boss boss;

  // What a lesson on this map points at, by name: places, and shots of the camera.
  struct Shot {
    Engine::Vec2 at{};
    float size = 0;  // of the view; 0: only a place
  };
  std::map<std::string, Shot, std::less<>> lesson;
};

// The root of a map that is being played on.
class MapController final : public Engine::Component {
 public:
  std::string file;  // of Maps/
  int mapId = -1;    // what is played here: the campaign id, or the mode's own map id

  const std::vector<LineController>& Lines() const { return map->lines; }
  const LineController* Line(int index) const;  // none when there is no such line
  const LineController* GetNearestLine(Engine::Vec2 currentPos) const;
  Engine::Vec2 PointSpawnHero(int index) const;  // when the map has fewer: on a road near its middle
  const std::vector<PointCallSpawn*>& PointButtonSpawn() const { return pointButtonSpawn; }
  const Engine::Rect& BorderMap() const { return map->border; }
  const Engine::WalkableGround& Ground() const { return map->ground; }
  const std::string& Region() const { return map->region; }
  const MapFile::Boss& Boss() const { return map->boss; }
  const MapFile::Shot* Lesson(std::string_view name) const {
    const auto found = map->lesson.find(name);
    return found == map->lesson.end() ? nullptr : &found->second;
  }
  Engine::Vec2 PointDefensivePoint() const { return map->lamp; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  const MapFile* map = nullptr;
  std::vector<PointCallSpawn*> pointButtonSpawn;
};
COMPONENT(MapController, file)

// Lets the app package answer for the objects of maps.
void InstallMaps();

}  // namespace Drevan::Map
