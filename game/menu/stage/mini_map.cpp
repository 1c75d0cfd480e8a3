#include "game/menu/stage/mini_map.h"

#include "engine/assets/assets.h"
#include "engine/base/geometry.h"
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/draw/graphics.h"
#include "game/battle/flow/landscape/terrain.h"
#include "game/core/base/text_format.h"

namespace Drevan::CampaignInfo {

using namespace Engine;

namespace {

constexpr Vec2 size{312, 184};

// Draws a map as its file describes it, in world units.
class Sketch {
 public:
  Sketch(const Json& map, const Json& region, bool isNight)
      : map(map), region(region), ground(ReadPoints(map["ground"])) {
    const std::string_view around = map["around"].View();
    const std::string_view outside = around == "water"   ? region["water"][0].View()
                                     : around == "rock"  ? region["cliff"][0].View()
                                     : around == "cloud" ? "#dfe8f7"
                                                         : region["ground"][2].View();
    svg += Format(R"svg(<rect width="{0}" height="{1}" fill="{2}"/>)svg", size.x, size.y, outside);
    const Json border = map["border"];
    const Vec2 low = ReadPoint(border), high{border[2].Float(), border[3].Float()};
    const float scale = std::max(size.x / (high.x - low.x), size.y / (high.y - low.y));
    const Vec2 middle = (low + high) / 2;
    svg += Format(
        R"svg(<g transform="translate({0} {1}) scale({2} {3})" stroke-linejoin="round" stroke-linecap="round">)svg",
        size.x / 2 - middle.x * scale, size.y / 2 + middle.y * scale, scale, -scale);
    Area(ground, region["ground"][1].View());
    if (around.empty()) Trees(low, high);
    for (const auto& [none, water] : map["water"]) Area(ReadPoints(water), region["water"][0].View());
    for (const auto& [none, river] : map["rivers"])
      Line(ReadPoints(river["line"]), region["water"][0].View(), river["width"].Float());
    for (const auto& [none, island] : map["islands"]) Area(ReadPoints(island), region["ground"][1].View());
    Roads(0, 1.7f);
    Roads(2, 1.2f);
    if (isNight) svg += R"svg(<rect x="-20" y="-20" width="40" height="40" fill="#1b1a5c" opacity="0.6"/>)svg";
    for (const auto& [none, spot] : map["spots"]) Dot(ReadPoint(spot["at"]), 0.5f, "#ffc02e", "#2a1a35");
    if (map["lamp_at"].IsList()) Dot(ReadPoint(map["lamp_at"]), 0.9f, "#ffc02e", "#2a1a35");
    svg += "</g>";
  }

  std::string Take() {
    return Format(R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {1}" width="{0}" height="{1}">)svg",
                  size.x, size.y) +
           svg + "</svg>";
  }

 private:
  std::string Path(const std::vector<Vec2>& points) const {
    std::string path;
    for (const Vec2& point : points) path += Format("{0}{1} {2}", path.empty() ? "M" : "L", point.x, point.y);
    return path;
  }
  void Area(const std::vector<Vec2>& points, std::string_view colour) {
    if (!points.empty()) svg += Format(R"svg(<path d="{0}z" fill="{1}"/>)svg", Path(points), colour);
  }
  void Line(const std::vector<Vec2>& points, std::string_view colour, float width) {
    svg += Format(R"svg(<path d="{0}" fill="none" stroke="{1}" stroke-width="{2}"/>)svg", Path(points), colour, width);
  }
  void Dot(Vec2 at, float radius, std::string_view colour, std::string_view outline) {
    svg += Format(R"svg(<circle cx="{0}" cy="{1}" r="{2}" fill="{3}" stroke="{4}" stroke-width="0.18"/>)svg", at.x,
                  at.y, radius, colour, outline);
  }
  // Each road has three lines; soldiers and enemies share the middle one.
  void Roads(int shade, float width) {
    for (int i = 0; i < int(map["roads"].Size()); i++)
      if (!map["roads"][i]["bare"].Bool())
        Line(ReadPoints(map["lines"][3 * i + 1]), region["road"][shade].View(), width);
  }
  void Trees(Vec2 low, Vec2 high) {
    Random random(std::uint64_t(map["seed"].Int()));
    for (float y = high.y; y > low.y; y -= 1.1f)
      for (float x = low.x; x < high.x; x += 1.3f) {
        const Vec2 at{x + random.Float(-0.4f, 0.4f), y + random.Float(-0.3f, 0.3f)};
        if (!IsInside(at, ground)) Dot(at, random.Float(0.5f, 0.8f), "#55a56f", "#3b5745");
      }
  }

  const Json map, region;
  const std::vector<Vec2> ground;
  std::string svg;
};

}  // namespace

Picture GetMiniMap(int worldId, int stageId, bool isNight) {
  return GetMiniMap(Format("{0}_{1}", worldId, stageId), isNight);
}

Picture GetMiniMap(const std::string& name, bool isNight) {
  Pictures& pictures = Graphics::Get().pictures;
  const std::string address = "mini_maps/" + name + (isNight ? " by night" : "");
  if (pictures.Exists(address)) return pictures.Find(address);
  const std::filesystem::path file = Assets::Find("Maps/" + name), regions = Assets::Find("Maps/regions");
  if (file.empty() || regions.empty()) return {};
  const Json map = Json::Read(file.string());
  return pictures.Define(address,
                         {.svg = Sketch(map, Json::Read(regions.string())[map["region"].View()], isNight).Take()});
}

}  // namespace Drevan::CampaignInfo
