#include "game/battle/flow/landscape/ground.h"

#include "engine/base/geometry.h"
#include "game/battle/flow/landscape/sketch.h"

namespace Drevan {

using namespace Engine;

namespace {

using Points = Terrain::Points;
using Road = Terrain::Road;

constexpr const char* light = "url(#_ground)";
constexpr const char* cliff = "url(#_cliff)";

class GroundPainter {
 public:
  GroundPainter(const Terrain& terrain, Random& random) : terrain(terrain), random(random) {}

  std::string Paint() {
    constexpr const char* down = "x1=\"0%\" y1=\"0%\" x2=\"0%\" y2=\"100%\"";
    sketch.Gradient("_ground", "radial", "cx=\"46%\" cy=\"50%\" r=\"72%\"",
                    {{"0", Colour("ground", 0)}, {".45", Colour("ground", 1)}, {"1", Colour("ground", 2)}});
    sketch.Gradient("_sky", "linear", down, {{"0", "#7f7cca"}, {"1", "#a79be0"}});
    sketch.Gradient("_cliff", "linear", down, {{"0", Colour("cliff", 0)}, {"1", Colour("cliff", 1)}});
    sketch.Draw(all, {.colour = light});
    DrawAround();
    DrawFloor();
    DrawHills();
    DrawPlazas();
    DrawPits();
    DrawLedges();
    DrawWater();
    DrawRoads();
    DrawBridges();
    return sketch.Finish();
  }

 private:
  std::string Colour(const char* key) const { return terrain.Colour(key); }
  std::string Colour(const char* key, int step) const { return terrain.Colour(key, step); }
  std::string Grass() const { return Colour("grass"); }
  void Draw(const std::string& path, const Pen& pen) { sketch.Draw(path, pen); }
  Vec2 Somewhere(float margin = 0) {
    const float x = random.Float(area.x + margin, area.x + area.w - margin);
    return {x, random.Float(area.y + margin, area.y + area.h - margin)};
  }

  // Water, sky or rock around the clearing, and large patches within.
  void DrawAround() {
    const std::string around = terrain.Text("around", "trees");
    std::string clearing, lowered;
    for (Points land : terrain.lands) {
      clearing += sketch.Curve(land, true);
      for (Vec2& point : land) point.y -= Terrain::wallHeight;
      lowered += sketch.Curve(land, true);
    }
    if (around == "water") DrawSea(clearing);
    if (around == "cloud") DrawSky(clearing);
    if (around == "water" || around == "cloud") {
      Draw(clearing, {.colour = light});
      Draw(clearing, {.colour = Colour("lip"), .width = 16});
      return;
    }
    for (int i = 0; i < 7; i++) {
      Vec2 place = Somewhere(2);
      for (int tries = 0; tries < 30 && terrain.Inland(place) < 0; tries++) place = Somewhere(2);
      const Vec2 radius{random.Float(1.3f, 2.8f), random.Float(0.8f, 1.5f)};
      Draw(sketch.Curve(Blob(place, radius), true), {.colour = Colour("patch", 0), .opacity = 0.35f});
    }
    if (around == "rock") {
      DrawRock(clearing, lowered);
    } else {
      Draw(all + clearing, {.colour = Colour("patch", 1), .opacity = 0.3f});
      Draw(clearing, {.colour = Colour("patch", 1), .width = 60, .opacity = 0.12f});
    }
  }

  void DrawSea(const std::string& clearing) {
    Draw(all, {.colour = Colour("water", 0)});
    std::string waves;
    for (int i = 0; i < 30; i++) waves += "M" + sketch.At(Somewhere()) + " q30 -16 64 -4 t60 -6 ";
    Draw(waves, {.colour = Colour("water", 2), .width = 6, .opacity = 0.55f});
    Draw(clearing, {.colour = Colour("water", 1), .width = 64, .down = 22, .opacity = 0.5f});
    Draw(clearing, {.colour = Colour("road", 0), .down = 26});
    Draw(clearing, {.colour = Colour("road", 0), .width = 20, .down = 18});
  }

  void DrawSky(const std::string& clearing) {
    Draw(all, {.colour = "url(#_sky)"});
    for (int i = 0; i < 30; i++) {
      const Vec2 place = Somewhere();
      DrawCloud(place, random.Float(0.7f, 1.7f));
    }
    Draw(clearing, {.colour = "#ffffff", .width = 90, .down = 100, .opacity = 0.2f});
    for (int i = 10; i > 0; i--) Draw(clearing, {.colour = Colour("cliff", i > 4), .down = float(i) * 11});
    for (int i = 0; i < 3; i++)
      Draw(clearing, {.colour = Colour("cliff", i == 0),
                      .width = 6,
                      .down = float(26 + i * 32),
                      .opacity = 0.55f,
                      .dashes = i == 1 ? "40 70 90 60" : "80 50 24 90"});
  }

  void DrawCloud(Vec2 place, float size) {
    constexpr struct {
      const char* colour;
      float up;
    } layers[] = {{"#9f94dc", 0}, {"#c4bbee", 0.08f}, {"#e4dffa", 0.2f}};
    constexpr struct {
      Vec2 at;
      float radius;
    } puffs[] = {{{-0.9f, 0}, 0.5f}, {{-0.3f, 0.22f}, 0.62f}, {{0.4f, 0.14f}, 0.56f}, {{1, -0.04f}, 0.42f}};
    for (auto& layer : layers)
      for (auto& puff : puffs) {
        const float radius = puff.radius * (1 - layer.up * 0.9f) * size;
        sketch.Oval(place + (puff.at + Vec2{0, layer.up}) * size, {radius, radius * 0.62f}, layer.colour);
      }
  }

  // The clearing lies below its surroundings: a wall shows on its far side.
  void DrawRock(const std::string& clearing, const std::string& lowered) {
    const std::string dark = Colour("cliff", 1);
    Draw(clearing + lowered, {.colour = Colour("cliff", 0)});
    for (const float height : {60.f, 40.f, 20.f})  // darker towards its foot
      Draw(clearing, {.colour = dark, .width = height, .down = 85 - height / 2, .opacity = 0.3f});
    Draw(Cracks(), {.colour = dark, .width = 6});
    Draw(lowered, {.colour = dark, .width = 10, .opacity = 0.35f});
    Draw(all + clearing, {.colour = Colour("patch", 1)});
    Draw(all + clearing, {.colour = Colour("ground", 1), .opacity = 0.55f});
    Draw(clearing, {.colour = dark, .width = 7});
    Draw(clearing, {.colour = Colour("patch", 0), .width = 14, .down = -9, .opacity = 0.5f});
  }

  // They run down the wall; along it they would look like a road's.
  std::string Cracks() const {
    std::string cracks;
    bool isLong = false;
    for (const Points& land : terrain.lands)
      for (std::size_t i = 0; i < land.size(); i++) {
        const Vec2 from = land[i], leg = land[(i + 1) % land.size()] - from;
        for (float along = 0.2f; along < leg.Length(); along += isLong ? 0.5f : 0.35f, isLong = !isLong)
          cracks +=
              "M" + sketch.At(from + leg.Normalized() * along) + (isLong ? " l-6 26 l11 18 l-5 26 " : " l5 20 l-8 16 ");
      }
    return cracks;
  }

  Points Blob(Vec2 middle, Vec2 radius) {
    Points rim;
    for (int i = 0; i < 9; i++) {
      const float angle = 2 * pi * float(i) / 9, far = random.Float(0.75f, 1.15f);
      rim.push_back(middle + Vec2{radius.x * std::cos(angle), radius.y * std::sin(angle)} * far);
    }
    return rim;
  }

  // What the floor of a region is made of.
  void DrawFloor() {
    const std::string kind = terrain.Text("floor_marks", "");
    const float right = area.x + area.w, top = area.y + area.h;
    std::string marks;
    if (kind == "bricks") {
      for (float y = top - 0.4f; y > area.y; y -= 0.56f)
        for (float x = area.x + random.Float(); x < right; x += random.Float(0.85f, 1.7f))
          if (random.Chance(0.55f)) marks += "M" + sketch.At({x, y}) + " h46 q8 0 8 8 v18 q0 8 -8 8 ";
      Draw(marks, {.colour = Grass(), .width = 4, .opacity = 0.55f});
    } else if (kind == "tiles") {
      for (float x = area.x - area.h; x < right; x += 1.5f)
        marks +=
            sketch.Line({x, area.y}, {x + area.h * 0.7f, top}) + sketch.Line({x + area.h * 0.7f, area.y}, {x, top});
      Draw(marks, {.colour = Grass(), .width = 4, .opacity = 0.5f});
    } else if (kind == "dunes") {
      for (int i = 0; i < 9; i++) {
        const Vec2 place = Somewhere() - Vec2{1.5f, 0};
        const float size = random.Float(0.7f, 1.2f);
        auto at = [&](float x, float y) { return sketch.At(place + Vec2{x, -y} * size) + " "; };
        Draw("M" + at(0, 1.3f) + "Q" + at(2.1f, 0) + at(4.4f, 0.9f) + "Q" + at(5.8f, 1.3f) + at(6.4f, 2.1f) + "Q" +
                 at(4, 1.7f) + at(2.6f, 1.9f) + "Q" + at(1, 2) + at(0, 1.3f) + "z",
             {.colour = Colour("patch", 0), .opacity = 0.5f});
      }
    }
  }

  void DrawHills() {
    const bool rocky = terrain.region["rocky"].Bool();
    for (auto [key, hill] : terrain.map["hills"]) {
      const std::string rim = sketch.Curve(ReadPoints(hill), true);
      Draw(rim, {.colour = Colour("patch", 1), .down = rocky ? 84.f : 62.f, .opacity = 0.45f});
      for (int i = 5; i > 0; i--)
        Draw(rim, {.colour = rocky ? cliff : Colour("lip"), .down = float(i) * (rocky ? 14 : 10)});
      Draw(rim, {.colour = rocky ? Colour("cliff", 1) : Colour("patch", 1),
                 .width = 5,
                 .down = rocky ? 70.f : 50.f,
                 .opacity = 0.6f,
                 .dashes = "14 40 8 60"});
      Draw(rim, {.colour = light});
      Draw(rim, {.colour = Colour("patch", 0), .width = 9, .down = 4, .opacity = 0.9f});
    }
  }

  void DrawPlazas() {
    for (auto [key, plaza] : terrain.map["plazas"]) {
      const Points rim = ReadPoints(plaza);
      const std::string path = sketch.Curve(rim, true);
      Draw(path, {.colour = Colour("lip"), .width = 24});
      Draw(path, {.colour = Colour("road", 0), .width = 10});
      Draw(path, {.colour = Colour("road", 1), .down = 7});
      std::string stones;
      for (float y = area.y + area.h; y > area.y; y -= 0.5f)
        for (float x = area.x + std::fmod(std::abs(y) * 1.7f, 0.8f); x < area.x + area.w; x += 0.85f)
          if (IsInside({x, y}, rim) && DistanceToPath({x, y}, rim, true) > 0.38f)
            stones += sketch.Line({x - 0.3f, y}, {x + random.Float(0.14f, 0.32f), y});
      Draw(stones, {.colour = Colour("road", 2), .width = 34, .down = 9});
    }
  }

  // Bowls of sand, ring in ring.
  void DrawPits() {
    for (auto [key, pit] : terrain.map["pits"]) {
      const Points rim = ReadPoints(pit);
      Vec2 middle;
      for (Vec2 point : rim) middle += point / float(rim.size());
      for (float size = 1; size > 0.2f; size -= 0.17f) {
        Points ring = rim;
        for (Vec2& point : ring) point = middle + (point - middle) * size - Vec2{0, (1 - size) * 0.35f};
        const std::string path = sketch.Curve(ring, true);
        Draw(path, {.colour = Colour("patch", 1), .opacity = 0.2f});
        Draw(path, {.colour = Colour("patch", 0), .width = 8, .down = 5, .opacity = 0.6f});
        Draw(path, {.colour = Colour("patch", 1), .width = 5, .opacity = 0.7f});
      }
    }
  }

  void DrawLedges() {
    for (auto [key, ledge] : terrain.map["ledges"]) {
      const std::string path = sketch.Curve(terrain.Shape(ledge));
      Draw(path, {.colour = Colour("patch", 1), .width = 16, .down = 66, .opacity = 0.35f});
      for (int i = 6; i >= 0; i--) Draw(path, {.colour = Colour("cliff", i > 3), .width = 14, .down = float(i) * 9});
      Draw(path, {.colour = Colour("cliff", 1), .width = 5, .down = 22, .dashes = "60 50 20 80"});
      Draw(path, {.colour = Colour("patch", 0), .width = 8, .down = -4});
    }
  }

  void DrawWater() {
    const std::string base = Colour("water", 0), rim = Colour("water", 1), glint = Colour("water", 2);
    const std::string bank = Colour("road", 0);
    // Step by step for all of them, so that waters that meet flow into each other.
    auto each = [&](auto drawPond, auto drawRiver) {
      for (const Points& pond : terrain.ponds) drawPond(sketch.Curve(pond, true));
      for (const Road& river : terrain.rivers) drawRiver(sketch.Curve(river.line), river.width * 100);
    };
    auto stroke = [&](const std::string& colour, float more, float down = 0) {
      each([&](const std::string& pond) { Draw(pond, {.colour = colour, .width = more, .down = down}); },
           [&](const std::string& river, float width) {
             Draw(river, {.colour = colour, .width = width + more, .down = down});
           });
    };
    stroke(Colour("lip"), 36);
    stroke(bank, 22);
    each([&](const std::string& pond) { Draw(pond, {.colour = bank}); }, [](auto&&...) {});
    stroke(rim, 14, 10);
    each([&](const std::string& pond) { Draw(pond, {.colour = base, .down = 10}); },
         [&](const std::string& river, float width) {
           Draw(river, {.colour = base, .width = width - 6, .down = 10});
           Draw(river, {.colour = glint, .width = 6, .down = 10 - width * 0.18f, .dashes = "60 110 34 150"});
           Draw(river, {.colour = glint, .width = 6, .down = 10 + width * 0.2f, .dashes = "44 170 70 90"});
         });
    std::string waves;
    for (const Points& pond : terrain.ponds)
      for (float y = area.y + area.h; y > area.y; y -= 0.75f)
        for (float x = area.x + std::fmod(std::abs(y) * 7, 1.1f); x < area.x + area.w; x += 1.9f)
          if (IsInside({x - 0.2f, y}, pond) && IsInside({x + 0.7f, y}, pond) &&
              DistanceToPath({x + 0.3f, y}, pond, true) > 0.35f)
            waves += "M" + sketch.At({x, y}) + " q26 -13 52 -3 ";
    Draw(waves, {.colour = glint, .width = 6});
  }

  // The parts of roads that lie on land, each with one more point on to the planks that carry the rest.
  std::vector<Road> DryRoads() const {
    std::vector<Road> dry;
    for (const Road& road : terrain.roads) {
      dry.push_back({{}, road.width, road.surface});
      for (std::size_t i = 0; i < road.line.size(); i++) {
        const bool wet = road.surface != "planks" && terrain.IsWet(road.line[i], 0.1f);
        Points& part = dry.back().line;
        if (wet && part.empty()) continue;
        if (!wet && part.empty() && i > 0) part.push_back(road.line[i - 1]);
        part.push_back(road.line[i]);
        if (wet) dry.push_back({{}, road.width, road.surface});
      }
    }
    std::erase_if(dry, [](const Road& road) { return road.line.size() < 2; });
    return dry;
  }

  struct Surface {
    std::string edge, base, middle, inner;  // from the outside in
    float middleIn, innerIn;                // how much narrower
    std::string marks;
  };
  Surface SurfaceOf(const Road& road) const {
    if (road.surface == "carpet") return {"#7d2740", "#f2b63c", "#a32f4a", "#c04a5c", 14, 44, "#e8a94a"};
    if (road.surface == "steps") return {"#8d90ad", "#c6c9da", "#eeeff6", "", 26, 0, ""};
    return {Colour("road", 0), Colour("road", 1), Colour("road", 2), "", 34, 0, Colour("road", 1)};
  }

  // Step by step for all of them, so that roads that meet become one.
  void DrawRoads() {
    const std::vector<Road> dry = DryRoads();
    auto each = [&](auto draw) {
      for (const Road& road : dry)
        if (road.surface != "planks") draw(sketch.Curve(road.line), road.width * 100, SurfaceOf(road));
    };
    each([&](const std::string& path, float width, const Surface&) {
      Draw(path, {.colour = Colour("lip"), .width = width + 24});
    });
    each([&](const std::string& path, float width, const Surface& surface) {
      Draw(path, {.colour = surface.edge, .width = width + 10});
    });
    each([&](const std::string& path, float width, const Surface& surface) {
      Draw(path, {.colour = surface.base, .width = width, .down = 7});
    });
    each([&](const std::string& path, float width, const Surface& surface) {
      Draw(path, {.colour = surface.middle, .width = width - surface.middleIn, .down = 7});
      if (!surface.inner.empty()) Draw(path, {.colour = surface.inner, .width = width - surface.innerIn, .down = 7});
    });
    for (const Road& road : dry) {
      if (road.surface == "planks")
        DrawBoards(road.line, road.width);
      else if (road.surface == "steps")
        DrawSteps(road);
      else
        DrawTracks(road);
    }
  }

  // Short marks where many feet went.
  void DrawTracks(const Road& road) {
    std::string marks;
    for (std::size_t i = 1; i + 1 < road.line.size(); i++) {
      const Vec2 along = (road.line[i + 1] - road.line[i - 1]).Normalized();
      const float aside = (i % 2 ? 0.2f : -0.2f) * road.width / 1.34f, half = random.Float(0.12f, 0.26f);
      const Vec2 middle = road.line[i] + Vec2{-along.y, along.x} * aside - Vec2{0, 0.07f};
      if (std::ranges::any_of(tracks, [&](Vec2 other) { return Distance(other, middle) < 0.6f; })) continue;
      tracks.push_back(middle);
      marks += sketch.Line(middle - along * half, middle + along * half);
    }
    Draw(marks, {.colour = SurfaceOf(road).marks, .width = road.surface == "carpet" ? 5.f : 7.f});
  }

  void DrawBoards(const Points& line, float width) {
    const std::string path = sketch.Curve(line);
    const float w = width * 100 + 8;
    Draw(path, {.colour = "#1b3a4a", .width = w + 6, .down = 16, .flatEnds = true});
    Draw(path, {.colour = "#4e3330", .width = w + 8, .flatEnds = true});
    Draw(path, {.colour = "#b97440", .width = w + 9, .dashes = "25 120 25 62", .flatEnds = true});
    Draw(path, {.colour = "#b97440", .width = w, .dashes = "25 4", .flatEnds = true});
    Draw(path, {.colour = "#cb8a50", .width = w - 30, .down = -4, .dashes = "25 62 25 33 25 91", .flatEnds = true});
    Draw(path, {.colour = "#a5653c", .width = w - 6, .down = 2, .dashes = "25 178 25 91", .flatEnds = true});
  }

  void DrawSteps(const Road& road) {
    const std::string path = sketch.Curve(road.line);
    const float w = road.width * 100;
    Draw(path, {.colour = "#b4b8cf", .width = w - 8, .down = 7, .dashes = "8 42", .flatEnds = true});
    Draw(path, {.colour = "#ffffff", .width = w - 14, .down = 7, .dashes = "0 8 7 35", .flatEnds = true});
  }

  // Planks with rails wherever a road crosses water.
  void DrawBridges() {
    for (const Road& road : terrain.roads) {
      if (road.surface == "planks") continue;
      Points wet;
      for (std::size_t i = 0; i <= road.line.size(); i++) {
        if (i < road.line.size() && terrain.IsWet(road.line[i], 0.55f)) {
          wet.push_back(road.line[i]);
          continue;
        }
        if (wet.size() > 1) DrawBridge(wet, road.width);
        wet.clear();
      }
    }
  }

  void DrawBridge(const Points& line, float width) {
    DrawBoards(line, width + 0.1f);
    for (float side : {-1.f, 1.f}) {
      Points rail;
      for (std::size_t i = 0; i < line.size(); i++) {
        const Vec2 along = (line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]).Normalized();
        rail.push_back(line[i] + Vec2{-along.y, along.x} * (side * (width / 2 + 0.08f)));
      }
      Draw(sketch.Curve(rail), {.colour = "#4e3330", .width = 17});
      Draw(sketch.Curve(rail), {.colour = "#955a37", .width = 10});
    }
  }

  const Terrain& terrain;
  Random& random;
  const Rect& area = terrain.painted;
  Sketch sketch{area};
  const std::string all = sketch.Area();
  Points tracks;
};

}  // namespace

std::string DrawGround(const Terrain& terrain, Random& random) { return GroundPainter(terrain, random).Paint(); }

}  // namespace Drevan
