#include "game/battle/flow/landscape/map_picture.h"

#include "engine/assets/assets.h"
#include "engine/draw/graphics.h"
#include "engine/widgets/camera.h"
#include "game/battle/flow/landscape/ground.h"

namespace Drevan {

using namespace Engine;

static constexpr Colour night{122, 132, 205};

static Json ReadMap(const std::string& name) {
  return Json::Read((Assets::Folder() / "Maps" / (name + ".json")).string());
}

std::shared_ptr<const MapPicture> MapPicture::Of(const std::string& name) {
  static auto& made = *new std::map<std::string, std::shared_ptr<const MapPicture>>;
  std::shared_ptr<const MapPicture>& one = made[name];
  if (!one || !Graphics::Get().pictures.Exists("maps/" + name)) one = std::make_shared<const MapPicture>(name);
  return one;
}

MapPicture::MapPicture(const std::string& name) {
  Pictures& pictures = Graphics::Get().pictures;
  const Terrain terrain(ReadMap(name), ReadMap("regions"));
  Random random(std::uint64_t(terrain.map["seed"].Int()));
  isNight = bool(terrain.map["lamp_at"]);
  const std::string drawing = ::Drevan::DrawGround(terrain, random);
  Scenery scenery(terrain, pictures, random);
  standing = std::move(scenery.standing);

  auto define = [&](const std::string& address, const Rect& area) {
    // What is painted lies in the pixels of the whole drawing.
    const Rect box{(area.x - terrain.painted.x) * pixelsPerUnit,
                   (terrain.painted.y + terrain.painted.h - area.y - area.h) * pixelsPerUnit, area.w * pixelsPerUnit,
                   area.h * pixelsPerUnit};
    const Picture bare = pictures.Define(address + " bare", {.svg = drawing, .box = box});
    auto paint = [&pictures, bare, box, area, lying = scenery.lying](DrawList& list, Vec2 scale) {
      list.DrawTurned(bare, {scale.x, 0, 0, scale.y, -box.x * scale.x, -box.y * scale.y}, scale.x);
      const float x = scale.x * pixelsPerUnit, y = scale.y * pixelsPerUnit;
      const Affine lens{x, 0, 0, -y, -area.x * x, (area.y + area.h) * y};
      for (const Scenery::Thing& thing : lying)
        list.DrawTurned(thing.picture, lens * thing.Place(pictures.Box(thing.picture)), scale.x);
    };
    const Rect whole{0, 0, box.w, box.h};
    return Ground{area, pictures.Define(address, {.paint = paint, .box = whole, .tint = isNight ? night : white})};
  };
  constexpr float shaken = 0.3f;
  const Rect& border = terrain.border;
  high = define("maps/high " + name, terrain.painted);
  usual = define("maps/" + name, {border.x - shaken, border.y - shaken, border.w + 2 * shaken, border.h + 2 * shaken});
}

void MapPicture::DrawGround(DrawList& list, const Affine& lens) const {
  const Vec2 glass = Glass::Size();
  const bool isHigh = lens.Inverse()({0, 0}).y > usual.area.y + usual.area.h || lens.Inverse()(glass).y < usual.area.y;
  const Ground& ground = isHigh ? high : usual;
  constexpr float unit = 1 / pixelsPerUnit;
  const Affine place{unit, 0, 0, -unit, ground.area.x, ground.area.y + ground.area.h};
  list.DrawTurned(ground.picture, lens * place, glass.x / 1920);
}

void MapPicture::DrawThing(DrawList& list, const Affine& lens, const Scenery::Thing& thing) const {
  const Affine place = lens * thing.Place(Graphics::Get().pictures.Box(thing.picture));
  list.DrawTurned(thing.picture, place, std::sqrt(std::abs(place.Determinant())),
                  {.tint = isNight && !thing.isLamp ? night : white});
}

}  // namespace Drevan
