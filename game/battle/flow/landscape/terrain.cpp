#include "game/battle/flow/landscape/terrain.h"

#include "engine/assets/assets.h"
#include "engine/base/geometry.h"

namespace Drevan {

using namespace Engine;

static constexpr float beyondSides = 3.5f, beyondTop = 2.6f;

Json ReadMap(const std::string& name) { return Json::Read((Assets::Folder() / "Maps" / (name + ".json")).string()); }

Terrain::Points ReadPoints(const Json& list) {
  Terrain::Points points;
  for (auto [key, point] : list) points.push_back(ReadPoint(point));
  return points;
}

float DistanceToPath(Vec2 place, const Terrain::Points& path, bool closed) {
  float nearest = std::numeric_limits<float>::max();
  for (std::size_t i = closed ? 0 : 1; i < path.size(); i++) {
    const Vec2 from = path[i > 0 ? i - 1 : path.size() - 1];
    nearest = std::min(nearest, (NearestOnLine(place, from, path[i]) - place).LengthSquared());
  }
  return std::sqrt(nearest);
}

// Roads that leave the map end just outside its border; on a higher screen one would see that.
static void Lengthen(Terrain::Points& line, const Rect& border) {
  auto further = [](Vec2 end, Vec2 before) { return end + (end - before).Normalized() * beyondTop; };
  if (!border.Contains(line.front())) line.insert(line.begin(), further(line[0], line[1]));
  if (!border.Contains(line.back())) line.push_back(further(line.back(), line[line.size() - 2]));
}

Terrain::Points Terrain::Shape(const Json& list) const {
  Points shape = ReadPoints(list);
  for (Vec2& corner : shape)
    if (corner.x < border.x)
      corner.x -= beyondSides;
    else if (corner.x > border.x + border.w)
      corner.x += beyondSides;
  return shape;
}

Terrain::Terrain(Json mapFile, Json regionsFile)
    : map(std::move(mapFile)), regions(std::move(regionsFile)), region(regions[map["region"].View()]) {
  if (!region) map["region"].Fail("there is no such region");
  const Json edges = map["border"];
  border = {edges[0].Float(), edges[1].Float(), edges[2].Float() - edges[0].Float(),
            edges[3].Float() - edges[1].Float()};
  painted = {border.x - beyondSides, border.y - beyondTop, border.w + 2 * beyondSides, border.h + 2 * beyondTop};

  const std::string surface = Text("surface", "earth");
  int line = 1;  // each road has three lines, its middle being the second
  for (auto [key, road] : map["roads"]) {
    if (!road["bare"]) {
      roads.push_back({ReadPoints(map["lines"][line]), road["width"].Float(1.34f), road["surface"].Text(surface)});
      Lengthen(roads.back().line, border);
    }
    line += 3;
  }
  for (auto [key, river] : map["rivers"]) rivers.push_back({Shape(river["line"]), river["width"].Float(), ""});
  for (auto [key, pond] : map["water"]) ponds.push_back(Shape(pond));
  lands.push_back(Shape(map["ground"]));
  for (auto [key, island] : map["islands"]) lands.push_back(Shape(island));
}

Json Terrain::Setting(std::string_view key) const {
  Json own = map[key];
  return own ? own : region[key];
}

float Terrain::RoadDistance(Vec2 place) const {
  float nearest = std::numeric_limits<float>::max();
  for (const Road& road : roads) nearest = std::min(nearest, DistanceToPath(place, road.line) - road.width / 2);
  return nearest;
}

float Terrain::Inland(Vec2 place) const {
  float deepest = std::numeric_limits<float>::lowest();
  for (const Points& land : lands)
    deepest = std::max(deepest, DistanceToPath(place, land, true) * (IsInside(place, land) ? 1 : -1));
  return deepest;
}

bool Terrain::IsWall(Vec2 place) const {
  return Text("around", "trees") == "rock" && Inland(place) > 0 && Inland(place + Vec2{0, wallHeight}) < 0;
}

bool Terrain::IsWet(Vec2 place, float margin) const {
  return std::ranges::any_of(
             ponds,
             [&](const Points& pond) { return IsInside(place, pond) || DistanceToPath(place, pond, true) < margin; }) ||
         std::ranges::any_of(
             rivers, [&](const Road& river) { return DistanceToPath(place, river.line) < river.width / 2 + margin; });
}

}  // namespace Drevan
