#include "game/battle/hud/map_view_check.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/flow/landscape/terrain.h"
#include "game/battle/flow/map_controller.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;
using Map::MapFile;

namespace {

constexpr float tallFoe = 1.9f, tower = 1.2f;  // how high their heads are

// The first look at a battle, on a glass of this size. Places are in the units of its window, from the upper left.
class FirstView {
 public:
  FirstView(const Rect& border, Vec2 glass) : middle(border.Middle()) {
    const float unit = std::min(glass.x / 1920, glass.y / 1080);
    screen = glass / unit;
    scale = screen.y / 2 / CameraController::FitSize(border, glass);
    if (glass.x < 2 * glass.y) return;
    const Vec2 all{border.w * scale, border.h * scale};
    hidden = {std::max(all.x - screen.x, 0.f) / 2, std::max(all.y - screen.y, 0.f) / 2};
  }

  // How far the button that calls a wave has to stand from where its people come in; 0 if it leaves the roads free.
  float FindWayOntoRoad(Vec2 entry, const std::vector<Vec2>& spots, const std::vector<Vec2>& roads) const {
    const auto see = [&](const std::vector<Vec2>& places) {
      std::vector<Vec2> seen;
      for (const Vec2 place : places) seen.push_back(OnScreen(place));
      return seen;
    };
    constexpr Edges edges = StandsOnMap::atEdge;
    Vec2 at = OnScreen(entry);
    at.x = std::clamp(at.x, edges.left, screen.x - edges.right);
    at.y = std::clamp(at.y, edges.top, screen.y - edges.bottom);
    const std::vector<Vec2> seen = see(roads);
    const Vec2 button = StandsOnMap::PlaceAtEdge(at, screen, see(spots), seen);
    return StandsOnMap::HidesPeople(button, seen) ? Distance(button, at) : 0;
  }

  // Whether it is under something, or outside. Only very long screens may ask for dragging.
  bool Covers(Vec2 place, bool isBookOpen = false) const {
    const Vec2 at = OnScreen(place);
    for (const float x : {0.f, -hidden.x, hidden.x})
      for (const float y : {0.f, -hidden.y, hidden.y})
        if (const Vec2 dragged = at + Vec2{x, y}; !IsCovered(dragged) && !(isBookOpen && IsUnderBook(dragged)))
          return false;
    return true;
  }

 private:
  // The counters, the two buttons beside them, three heroes, and their skills with the spell book.
  bool IsCovered(Vec2 at) const {
    const float right = screen.x - at.x, bottom = screen.y - at.y;
    if (at.x < 0 || at.y < 0 || right < 0 || bottom < 0) return true;
    return (at.x < 716 && at.y < 84) || (right < 248 && at.y < 128) || (at.x < 464 && bottom < 184) ||
           (right < 636 && bottom < 168);
  }

  // The spell book stays open from the first wave on.
  bool IsUnderBook(Vec2 at) const {
    return screen.x - at.x < StandsOnMap::spellBook.x && screen.y - at.y < StandsOnMap::spellBook.y;
  }

  Vec2 OnScreen(Vec2 place) const { return screen / 2 + Vec2{place.x - middle.x, middle.y - place.y} * scale; }

  Vec2 middle, screen, hidden;  // hidden: how much of the map is beyond each edge
  float scale = 1;
};

// Who walks there. Those who come in from above do so under the counters.
std::optional<Vec2> FindCovered(const FirstView& view, const Map::LineController& line, const Rect& border) {
  constexpr float arriving = 4;
  const auto& way = line.GetPathWaypoints();
  for (const Vec2 place : way) {
    if (!border.Contains(place)) continue;
    const auto isGateAbove = [&](Vec2 end) { return end.y > border.y + border.h && Distance(end, place) < arriving; };
    if (isGateAbove(way.front()) || isGateAbove(way.back())) continue;
    if (view.Covers(place) || view.Covers(place + Vec2{0, tallFoe})) return place;
  }
  return {};
}

// Beside its entry it only covers those who come in. Farther on they are fought, and heroes sent there.
void CheckButtons(ContentCheck& check, const Json& file, const MapFile& map, Vec2 glass) {
  constexpr float farthest = 128;
  const FirstView view(map.border, glass);
  std::vector<Vec2> spots = map.boss.loaders, roads;
  for (auto [key, spot] : file["spots"]) spots.push_back(ReadPoint(spot["at"]));
  for (const Map::LineController& line : map.lines)
    roads.insert(roads.end(), line.GetPathWaypoints().begin(), line.GetPathWaypoints().end());
  for (auto [key, entry] : file["entries"])
    if (const float way = view.FindWayOntoRoad(ReadPoint(entry["at"]), spots, roads); way > farthest)
      check.Fault(entry.Message(Format("at {0} x {1} the button that calls a wave lies on the road, {2} from its place",
                                       glass.x, glass.y, std::round(way))));
}

void CheckView(ContentCheck& check, const Json& file, const MapFile& map, Vec2 glass) {
  const FirstView view(map.border, glass);
  const auto say = [&](const Json& what, Vec2 place) {
    check.Fault(what.Message(Format("at {0} x {1} something covers {2}, {3}", glass.x, glass.y, place.x, place.y)));
  };
  for (auto [key, spot] : file["spots"])
    if (const Vec2 at = ReadPoint(spot["at"]); view.Covers(at, true) || view.Covers(at + Vec2{0, tower}, true))
      say(spot, at);
  for (auto [key, thing] : file["objects"])  // both of its sides
    for (const float side : {-0.7f, 0.7f})
      if (const Vec2 at = ReadPoint(thing["at"]) + Vec2{side, 0};
          view.Covers(at, true) || view.Covers(at + Vec2{0, tower}, true))
        say(thing, at);
  for (auto [key, hero] : file["heroes"])
    if (const Vec2 at = ReadPoint(hero); view.Covers(at) || view.Covers(at + Vec2{0, tower})) say(hero, at);
  for (std::size_t i = 1; i < map.lines.size(); i += 3)  // the middle of each road
    if (const auto place = FindCovered(view, map.lines[i], map.border)) say(file["lines"][int(i)], *place);
}

}  // namespace

void CheckMapViews(ContentCheck& check) {
  for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() / "Maps")) {
    if (file.path().extension() != ".json") continue;
    const Json map = Json::Read(file.path().string());
    if (!map["border"]) continue;  // what belongs to all maps
    const MapFile known(map);
    for (const Vec2 glass : {Vec2{1280, 720}, Vec2{1920, 1200}, Vec2{1024, 768}, Vec2{2340, 1080}}) {
      CheckView(check, map, known, glass);
      CheckButtons(check, map, known, glass);
    }
  }
}

}  // namespace Drevan
