#include "game/battle/flow/landscape/scenery.h"

#include "engine/draw/drawing.h"

namespace Drevan {

using namespace Engine;

namespace {

constexpr float perUnit = 100;      // pixels of a picture of size 1
constexpr float belowFoot = 0.24f;  // how far a picture of size 1 reaches below its foot

class Gardener {
 public:
  Gardener(const Terrain& terrain, Pictures& pictures, Random& random, Scenery& scenery)
      : terrain(terrain), pictures(pictures), random(random), scenery(scenery), colours(RegionColours()) {}

  void Work() {
    Strew();
    for (const Terrain::Road& road : terrain.roads)
      if (road.surface == "earth" || road.surface == "steps") LineRoad(road);
    PutWhatIsNamed();
    Frame();
    FillClearing();
    std::ranges::stable_sort(scenery.lying.begin() + marks, scenery.lying.end(), std::greater(), HeightOf);
  }

 private:
  static float HeightOf(const Scenery::Thing& thing) { return thing.foot.y; }

  std::string RegionColours() const {
    const Json& region = terrain.region;
    Swaps swaps;
    for (const char* colour : {"#84b04e", "#7aa84a", "#d6a565"}) swaps[colour] = region["grass"].Text();
    swaps["#7fae4c"] = region["tuft"][0].Text(), swaps["#b3da74"] = region["tuft"][1].Text();
    swaps["#b98a58"] = region["pebbles"][0].Text(), swaps["#f3dcae"] = region["pebbles"][1].Text();
    for (auto [colour, other] : region["leaves"]) swaps[std::string(colour)] = other.Text();
    return " " + WriteSwaps(swaps);
  }

  Picture Find(const std::string& address) const { return pictures.Find(address + colours); }
  Vec2 SizeOf(const std::string& address, float size) const {
    const Rect box = pictures.Box(Find(address));
    return Vec2{box.w, box.h} * (size / perUnit);
  }
  bool IsFlat(const std::string& address) const {
    for (auto [key, flat] : terrain.regions["flat"])
      if (flat.View() == address) return true;
    return false;
  }

  Scenery::Life LifeOf(const std::string& address) const {
    using enum Scenery::Life;
    if (address == "scenery/lamp_lit") return Shines;
    if (address == "scenery/lanternlea_cottage") return Smokes;
    if (address == "scenery/buttermill_mill" || address == "scenery/windy_kite") return Turns;
    if (address == "scenery/lanternlea_duck" || address.ends_with("_boat")) return Floats;
    return address == "scenery/tree_round" && scenery.standing.size() % 5 == 0 ? Sheds : Still;
  }

  void Put(const std::string& address, Vec2 foot, float size) {
    const Picture picture = Find(address);
    if (!picture) return;
    (IsFlat(address) ? scenery.lying : scenery.standing).push_back({picture, foot, size, LifeOf(address)});
  }
  void PutMark(const std::string& address, Vec2 middle, float size) {
    const Vec2 foot = middle - Vec2{0, SizeOf(address, size).y / 2 - belowFoot * size};
    scenery.lying.push_back({Find(address), foot, random.Chance(0.5f) ? size : -size});
    marks = std::ptrdiff_t(scenery.lying.size());
  }

  // Grass and flowers everywhere but on roads and water.
  void Strew() {
    const Json kinds = terrain.region["stamps"];
    const std::string around = terrain.Text("around", "trees");
    const bool island = around == "water" || around == "cloud";
    const Rect& area = terrain.painted;
    if (kinds.Size() == 0) return;
    for (float y = area.y + area.h - 0.4f; y > area.y; y -= 0.8f)
      for (float x = area.x + 0.3f; x < area.x + area.w; x += 1.15f) {
        const float dx = random.Float(-0.5f, 0.5f), dy = random.Float(-0.35f, 0.35f);
        const Vec2 place{x + dx, y + dy};
        if (random.Chance(0.38f) || terrain.RoadDistance(place) < 0.35f || terrain.IsWet(place, 0.4f) ||
            terrain.IsWall(place) || (island && terrain.Inland(place) < 0.4f))
          continue;
        const std::string kind = kinds[random.Int(0, int(kinds.Size()))].Text();
        PutMark(kind, place, random.Float(0.7f, 1.05f));
      }
  }

  // Tufts along its edges, pebbles on it.
  void LineRoad(const Terrain::Road& road) {
    for (float side : {-1.f, 1.f}) {
      float next = random.Float(0.3f, 1);
      for (std::size_t i = 1; i < road.line.size(); i++) {
        const Vec2 from = road.line[i - 1], leg = road.line[i] - from, along = leg.Normalized();
        const Vec2 out = Vec2{-along.y, along.x} * (side * (road.width / 2 + 0.03f));
        for (; next < leg.Length(); next += random.Float(0.6f, 1.6f)) {
          const Vec2 place = from + along * next + out;
          if (terrain.RoadDistance(place) < -0.05f || terrain.IsWet(place, 0.6f) || IsNear(tufts, place, 0.45f))
            continue;
          tufts.push_back(place);
          PutMark("grounds/tuft", place + Vec2{0, 0.02f}, random.Float(0.5f, 0.85f));
        }
        next -= leg.Length();
      }
    }
    for (std::size_t i = 2; i < road.line.size(); i += std::size_t(random.Int(1, 4)))
      if (random.Chance(0.5f) && !terrain.IsWet(road.line[i], 0.5f)) {
        const Vec2 aside{random.Float(-0.35f, 0.35f), random.Float(-0.35f, 0.3f)};
        PutMark("grounds/pebbles", road.line[i] + aside, random.Float(0.35f, 0.6f));
      }
  }

  void PutWhatIsNamed() {
    for (auto [key, piece] : terrain.map["pieces"])
      Put(piece[0].Text(), {piece[1].Float(), piece[2].Float()}, piece[3].Float(0.9f));
    for (auto [key, lamp] : terrain.map["lamps"]) Put(terrain.Text("lamp", "scenery/lamp_lit"), ReadPoint(lamp), 0.62f);
    for (const auto& thing : scenery.standing) kept.push_back(thing.foot);
    for (const char* things : {"spots", "objects"})  // they belong to the battle
      for (auto [key, thing] : terrain.map[things]) kept.push_back(ReadPoint(thing["at"]));
    for (auto [key, hero] : terrain.map["heroes"]) kept.push_back(ReadPoint(hero));
    if (Json lamp = terrain.map["lamp_at"]) kept.push_back(ReadPoint(lamp));
  }

  // Trees and their like around the clearing.
  void Frame() {
    const std::string around = terrain.Text("around", "trees");
    if (around != "trees" && around != "rock") return;
    const Json kinds = terrain.Setting("frame");
    std::vector<float> shares;
    for (auto [key, kind] : kinds) shares.push_back(kind[1].Float());
    const float density = terrain.Setting("growth").Float(1);
    const Rect& area = terrain.painted;
    for (int tries = int(9.3f * area.w * area.h * density); tries > 0; tries--) {
      const float x = random.Float(area.x, area.x + area.w);
      const Vec2 foot{x, random.Float(area.y - 1, area.y + area.h)};
      const Json kind = kinds[random.Weighted(shares)];
      const std::string address = kind[0].Text();
      const float size = kind[2].Float() * VariedSize();
      const float apart = std::max(1.15f, SizeOf(address, size).x * 0.62f) / std::sqrt(density);
      if (terrain.Inland(foot) > -0.25f || !HasRoom(address, foot, size, apart)) continue;
      grown.push_back(foot);
      Put(address, foot, random.Chance(0.5f) ? size : -size);
    }
  }

  void FillClearing() {
    const Json kinds = terrain.region["floor"];
    const Rect& area = terrain.border;
    int left = terrain.map["small"].Int(7);
    for (int tries = 300; kinds.Size() > 0 && tries > 0 && left > 0; tries--) {
      const float x = random.Float(area.x + 1, area.x + area.w - 1);
      const Vec2 foot{x, random.Float(area.y + 0.8f, area.y + area.h - 1.5f)};
      const std::string address = kinds[random.Int(0, int(kinds.Size()))].Text();
      if (terrain.Inland(foot) < 0.5f || !HasRoom(address, foot, 0.72f, 2.2f)) continue;
      grown.push_back(foot);
      Put(address, foot, 0.72f * VariedSize());
      left--;
    }
  }

  // In a few steps, since each size is a picture of its own.
  float VariedSize() { return 0.89f + 0.1f * float(random.Int(0, 3)); }

  // Nothing that grows hides a road, or a place where something stands.
  bool HasRoom(const std::string& address, Vec2 foot, float size, float apart) const {
    const Vec2 own = SizeOf(address, size);
    const bool isPalm = address.ends_with("palm");  // all its leaves are at the top
    const float top = terrain.border.y + terrain.border.h;
    // No bare trunks there.
    if (foot.y - belowFoot * size < top && foot.y + own.y * (isPalm ? 0.8f : 0.5f) > top - CounterHeight(foot.x, own.x))
      return false;
    if (terrain.IsWet(foot, 0.35f) || terrain.RoadDistance(foot) < 0.15f + own.x * 0.22f) return false;
    auto hides = [&](Vec2 place, float aside, float below, float above) {
      return std::abs(place.x - foot.x) < aside && place.y > foot.y - below && place.y < foot.y + above;
    };
    for (const Terrain::Road& road : terrain.roads)
      for (Vec2 place : road.line)
        if (hides(place, own.x * 0.36f + 0.35f, 0.2f, own.y * (isPalm ? 0.98f : 0.72f))) return false;
    for (Vec2 place : kept)
      if (hides(place, own.x * 0.34f + 0.75f, 1.05f, own.y * 0.75f + 0.3f)) return false;
    return std::ranges::none_of(grown, [&](Vec2 other) {
      return Vec2{other.x - foot.x, (other.y - foot.y) * 1.5f}.Length() < apart;
    });
  }

  // How much of the upper edge a battle's counters take, and the buttons in the other corner, over a thing so wide.
  float CounterHeight(float x, float width) const {
    constexpr Vec2 counters{0.38f, 0.08f}, buttons{0.13f, 0.12f};  // as shares of what is seen
    const Rect& seen = terrain.border;
    if (x - width / 2 < seen.x + seen.w * counters.x) return seen.h * counters.y;
    return x + width / 2 > seen.x + seen.w * (1 - buttons.x) ? seen.h * buttons.y : 0;
  }

  static bool IsNear(const Terrain::Points& points, Vec2 place, float reach) {
    return std::ranges::any_of(points, [&](Vec2 point) { return Distance(point, place) < reach; });
  }

  const Terrain& terrain;
  Pictures& pictures;
  Random& random;
  Scenery& scenery;
  const std::string colours;
  std::ptrdiff_t marks = 0;  // how many lie first
  Terrain::Points tufts, kept, grown;
};

}  // namespace

Scenery::Scenery(const Terrain& terrain, Pictures& pictures, Random& random) {
  Gardener(terrain, pictures, random, *this).Work();
}

Affine Scenery::Thing::Place(const Rect& box) const {
  const float scale = std::abs(size) / perUnit, across = size < 0 ? -scale : scale;
  return {across,
          0,
          0,
          -scale,
          foot.x - (box.x + box.w / 2) * across,
          foot.y + (box.y + box.h) * scale - belowFoot * std::abs(size)};
}

}  // namespace Drevan
