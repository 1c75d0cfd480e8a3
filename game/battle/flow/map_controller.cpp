#include "game/battle/flow/map_controller.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/contacts/collider.h"
#include "engine/events/events.h"
#include "engine/motion/sprite.h"
#include "engine/object/template.h"
#include "game/battle/flow/boss_entrance.h"
#include "game/battle/flow/end_point_controller.h"
#include "game/battle/flow/landscape/map_scenery.h"
#include "game/battle/flow/landscape/terrain.h"
#include "game/battle/flow/map_object.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/play_time.h"

namespace Drevan::Map {

using namespace Engine;

static MapFile::Boss ReadBoss(const Json& boss) {
  MapFile::Boss read{.id = boss["id"].Int(), .place = ReadPoint(boss["at"]), .line = boss["line"].Int()};
  read.rise = boss["rise"].IsList() ? ReadPoint(boss["rise"]) : read.place;
  for (auto [key, follower] : boss["followers"]) read.followers.push_back(ReadBoss(follower));
  for (auto [key, loader] : boss["loaders"]) read.loaders.push_back(ReadPoint(loader["at"]));
  return read;
}

MapFile::MapFile(const Json& map)
    : region(map["region"].Text()), heroes(ReadPoints(map["heroes"])), boss(ReadBoss(map["boss"])) {
  if (map["lamp_at"].IsList()) lamp = ReadPoint(map["lamp_at"]);
  const Vec2 low = ReadPoint(map["border"]), high{map["border"][2].Float(), map["border"][3].Float()};
  border = {low.x, low.y, high.x - low.x, high.y - low.y};
  for (auto [key, line] : map["lines"]) {
    std::vector<Vec2> corners = ReadPoints(line);
    if (corners.size() < 2) line.Fail("a line needs two points");
    const Vec2 spawn = corners.front();
    lines.emplace_back().Set(spawn, std::move(corners));
  }
  if (lines.empty()) map.Fail("a map needs lines");
  std::vector<std::vector<Vec2>> outlines;
  for (auto [key, outline] : map["walkable"]) outlines.push_back(ReadPoints(outline));
  ground = WalkableGround(std::move(outlines));
  for (auto [name, one] : map["lesson"])
    lesson[std::string(name)] =
        one.IsList() ? MapFile::Shot{ReadPoint(one)} : MapFile::Shot{ReadPoint(one["at"]), one["size"].Float()};
}

const MapFile& MapFile::Get(const std::string& name) {
  static auto& known = *new std::map<std::string, std::unique_ptr<MapFile>>;
  std::unique_ptr<MapFile>& map = known[name];
  if (!map) map = std::make_unique<MapFile>(ReadMap(name));
  return *map;
}

void MapController::OnCreate() {
  map = &MapFile::Get(file);
  pointButtonSpawn = Object().GetAllInChildren<PointCallSpawn>(Search::All);
}

void MapController::OnEnable() {
  TellPlayTime(false);
  Events::Listen(GamePlayEvent::OnNewDay, this, PartPlayTime);
}

const LineController* MapController::Line(int index) const {
  return index >= 0 && std::size_t(index) < Lines().size() ? &Lines()[std::size_t(index)] : nullptr;
}

const LineController* MapController::GetNearestLine(Vec2 currentPos) const {
  const LineController* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (const LineController& line : Lines())
    for (Vec2 corner : line.GetPathWaypoints())
      if (float away = (corner - currentPos).LengthSquared(); away < least) nearest = &line, least = away;
  return nearest;
}

Vec2 MapController::PointSpawnHero(int index) const {
  if (index >= 0 && std::size_t(index) < map->heroes.size()) return map->heroes[std::size_t(index)];
  const auto isFree = [&](Vec2 place) {
    return std::ranges::none_of(map->heroes, [=](Vec2 taken) { return Distance(place, taken) < 1; });
  };
  std::optional<Vec2> nearest;
  for (const LineController& line : Lines())
    for (const Vec2 corner : line.GetPathWaypoints())
      if (isFree(corner) && (!nearest || corner.LengthSquared() < nearest->LengthSquared())) nearest = corner;
  return nearest.value_or(Vec2());
}

// --- a map's objects, made from its file

static SceneObject& MakeChild(SceneObject& map, std::string name, Vec2 place) {
  SceneObject& child = SceneObject::Make(std::move(name), &map);
  child.SetLocalPosition({place, place.y / 10});
  return child;
}

static Location ReadLocation(const Json& edge) {
  const EnumNames::Value* side = DescribeEnum(static_cast<Location*>(nullptr)).Find(edge.View());
  if (!side) edge.Fail("there is no such edge");
  return Location(side->number);
}

// The map says where a reach is, and how large, whatever the size of its object.
static void PlaceReach(SceneObject& object, const Json& reach) {
  SceneObject* area = object.Child("reach");
  if (!area) return;
  const Vec2 scale = object.LocalScale(), away = ReadPoint(reach["at"]) - object.LocalPosition().Flat();
  area->SetLocalScale({1 / scale.x, 1 / scale.y});
  area->SetLocalPosition({away.x / scale.x, away.y / scale.y});
  if (!reach["radius"])
    area->Add<BoxCollider>().size = ReadPoint(reach["size"]);
  else
    area->Add<CircleCollider>().radius = reach["radius"].Float();
}

static std::vector<Vec2> ReadWay(const Json& thing) {
  for (const char* end : {"charge", "out"})
    if (thing[end]) return {ReadPoint(thing[end])};
  return ReadPoints(thing["walk"]);
}

// What takes part in the battle has a template, and the map says what that needs. The rest is only seen.
static const Template* FindActing(const Json& thing) {
  const std::string path = Format("Art/Prefabs/Maps/object_{0}", thing["id"].Int());
  if (!Assets::HasTemplate(path)) return nullptr;
  const Template& found = Assets::GetTemplate(path);
  const auto* object = found.Pattern().Get<MapObject>();
  const bool hasReach = thing["reach"] || thing["mode"].View() == "transport" || !found.Pattern().Child("reach");
  return hasReach && !(object && object->NeedsWay() && ReadWay(thing).empty()) ? &found : nullptr;
}

static void MakeObject(SceneObject& map, const Json& thing) {
  const Template* acting = FindActing(thing);
  const Vec2 at = ReadPoint(thing["at"]);
  const float size = thing["size"].Float(0.95f) * pixelsPerUnit / 100;
  if (!acting || thing["hidden"].Bool()) {
    const int id = thing["id"].Int();
    SceneObject& scenery = MakeChild(map, Format("object_{0}", id), at);
    scenery.SetLocalScale({size, std::abs(size)});
    auto& sprite = scenery.Add<Sprite>();
    sprite.address = thing["picture"].Text(Format("map_objects/{0}", id));
    sprite.stands = true;
  }
  if (!acting) return;
  SceneObject& object = Template::Copy(acting->Pattern(), &map);
  object.SetLocalPosition({at, at.y / 10});
  auto* properties = object.Get<MapObject>();
  if (!properties) return;            // an enemy who waits: he has his own size
  constexpr float skeletons = 0.95f;  // how large they are shown by themselves
  const Vec2 scale = object.LocalScale() * (size / skeletons);
  object.SetLocalScale({scale.x, std::abs(scale.y)});
  if (thing["reach"]) PlaceReach(object, thing["reach"]);
  properties->mode = thing["mode"].Text();
  properties->way = ReadWay(thing);
}

static std::unique_ptr<Template> MakeMap(const std::string& file) {
  const Json map = ReadMap(file);
  auto made = std::make_unique<Template>("map_" + file);
  SceneObject& root = made->Pattern();
  root.Add<MapController>().file = file;
  root.Add<MapScenery>().file = file;
  if (map["boss"].IsObject()) root.Add<BossEntrance>();

  for (auto [key, entry] : map["entries"]) {
    auto& point =
        MakeChild(root, Format("entry_{0}", entry["lane"].Int()), ReadPoint(entry["at"])).Add<PointCallSpawn>();
    point.location = ReadLocation(entry["edge"]);
    point.laneId = entry["lane"].Int();
  }
  int number = 0;
  for (auto [key, exit] : map["exits"]) {
    SceneObject& object = MakeChild(root, Format("exit_{0}", number++), ReadPoint(exit["at"]));
    object.layer = "gate";
    object.Add<EndPointController>().location = ReadLocation(exit["edge"]);
    object.Add<BoxCollider>().size = ReadPoint(exit["size"]);
  }
  number = 0;
  const Template& spot = Assets::GetTemplate("Art/Prefabs/GamePlays/Others/tower_point");
  for (auto [key, place] : map["spots"]) {
    SceneObject& object = Template::Copy(spot.Pattern(), &root);
    const Vec2 at = ReadPoint(place["at"]);
    object.SetName(Format("tower_point_{0}", number++));
    object.SetLocalPosition({at, at.y / 10});
    if (place["rally"].IsList()) object.Get<TowerPointController>()->pointRallyDefault = ReadPoint(place["rally"]);
  }
  for (auto [key, thing] : map["objects"]) MakeObject(root, thing);
  return made;
}

// Whether a boss and those who come with him get where they go.
static void CheckBoss(ContentCheck& check, const Json& boss, const MapFile& map) {
  if (boss["line"] && std::size_t(boss["line"].Int()) >= map.lines.size())
    check.Fault(boss.Message(Format("there is no line {0}", boss["line"].Int())));
  if (boss["rise"].IsList() && !map.ground.Contains(ReadPoint(boss["rise"])))
    check.Fault(boss.Message("nobody can walk where he rises"));
  for (const char* others : {"followers", "loaders"})
    for (auto [key, one] : boss[others]) CheckBoss(check, one, map);
}

// Names what can't do what it is there for.
static void CheckMaps(ContentCheck& check) {
  constexpr int things = 6;  // thousands of their ids; the others are enemies who wait for their time
  for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() / "Maps")) {
    if (file.path().extension() != ".json") continue;
    const Json map = Json::Read(file.path().string());
    if (map["boss"].IsObject()) CheckBoss(check, map["boss"], MapFile(map));
    for (auto [key, thing] : map["objects"])
      if (thing["id"].Int() / 1000 == things && !FindActing(thing))
        check.Fault(thing.Message("it does nothing: its template, its reach or its way is missing"));
  }
}

void InstallMaps() {
  ContentCheck::Add(CheckMaps);
  Assets::AddSource([](const std::string& path) -> std::unique_ptr<Template> {
    int world = 0, map = 0, length = 0;
    const auto isWhole = [&] { return std::size_t(length) == path.size(); };
    if (std::sscanf(path.c_str(), "Art/Prefabs/Maps/map_campaign_%d_%d%n", &world, &map, &length) == 2 && isWhole())
      return MakeMap(Format("{0}_{1}", world, map));
    if (std::sscanf(path.c_str(), "Art/Prefabs/HeroDefenseMap/map_herodefense_%d%n", &map, &length) == 1 && isWhole())
      return MakeMap(Format("herodefense_{0}", map + 1));
    return nullptr;
  });
}

}  // namespace Drevan::Map
