#include "game/battle/flow/landscape/map_picture.h"

#include "engine/draw/graphics.h"
#include "engine/widgets/camera.h"
#include "game/battle/flow/landscape/breath.h"
#include "game/battle/flow/landscape/ground.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

static constexpr Colour night{122, 132, 205};

static std::string AddressOf(const std::string& name, bool isNight) {
  return "maps/" + name + (isNight ? " by night" : "");
}

std::shared_ptr<const MapPicture> MapPicture::Of(const std::string& name, bool isNight) {
  static auto& made = *new std::map<std::string, std::shared_ptr<const MapPicture>>;
  const std::string address = AddressOf(name, isNight);
  std::shared_ptr<const MapPicture>& one = made[address];
  if (!one || !Graphics::Get().pictures.Exists(address)) one = std::make_shared<const MapPicture>(name, isNight);
  return one;
}

namespace {

// A piece of a map's ground as part of its drawing.
struct Piece {
  float top, bottom;
  std::string text;
};

Piece Write(const Scenery::Thing& thing, const Pictures& pictures, const Affine& toDrawing) {
  const Drawing& drawing = *pictures.Taken(thing.picture);
  const Affine place = toDrawing * thing.Place(drawing.box);
  const float top = place({0, drawing.box.y}).y, height = drawing.box.h * place.yy;
  return {top - height / 4, top + height * 1.25f,  // some reach out of their box
          Format("<g transform=\"matrix({0} 0 0 {1} {2} {3})\">{4}</g>", place.xx, place.yy, place.x0, place.y0,
                 drawing.Whole())};
}

}  // namespace

MapPicture::MapPicture(const std::string& name, bool isNight) : isNight(isNight) {
  Pictures& pictures = Graphics::Get().pictures;
  const Terrain terrain(ReadMap(name), ReadMap("regions"));
  Random random(std::uint64_t(terrain.map["seed"].Int()));
  const std::string address = AddressOf(name, isNight);
  this->isNight = isNight || terrain.map["lamp_at"];
  const std::string drawing = ::Drevan::DrawGround(terrain, random);
  Scenery scenery(terrain, pictures, random);
  standing = std::move(scenery.standing);

  const Rect& painted = terrain.painted;
  const Affine toDrawing{
      pixelsPerUnit, 0, 0, -pixelsPerUnit, -painted.x * pixelsPerUnit, (painted.y + painted.h) * pixelsPerUnit};
  auto pieces = std::make_shared<std::vector<Piece>>();
  for (const Scenery::Thing& thing : scenery.lying) pieces->push_back(Write(thing, pictures, toDrawing));
  auto write = [drawing, pieces](const Rect& area) {
    std::string text = drawing;
    for (const Piece& piece : *pieces)
      if (piece.top < area.y + area.h && piece.bottom > area.y) text += piece.text;
    return text;
  };
  auto define = [&](const std::string& address, const Rect& area) {
    const Vec2 corner = toDrawing({area.x, area.y + area.h});
    const Rect box{corner.x, corner.y, area.w * pixelsPerUnit, area.h * pixelsPerUnit};
    return Ground{area, pictures.Define(address, {.write = write, .box = box, .tint = this->isNight ? night : white})};
  };
  constexpr float shaken = 0.3f;
  Rect border = terrain.border;
  if (const float wide = border.h * 16 / 9; wide > border.w) border.x -= (wide - border.w) / 2, border.w = wide;
  whole = define(address + ", whole", painted);
  usual = define(address, {border.x - shaken, border.y - shaken, border.w + 2 * shaken, border.h + 2 * shaken});
}

void MapPicture::DrawGround(DrawList& list, const Affine& lens, bool areLampsLit) const {
  const Vec2 glass = Glass::Size();
  const Vec2 corner = lens.Inverse()({0, 0}), other = lens.Inverse()(glass);
  const bool isUsual = corner.x >= usual.area.x && other.x <= usual.area.x + usual.area.w && other.y >= usual.area.y &&
                       corner.y <= usual.area.y + usual.area.h;
  const Ground& ground = isUsual ? usual : whole;
  const Rect box = Graphics::Get().pictures.Box(ground.picture);
  constexpr float unit = 1 / pixelsPerUnit;
  const Affine place{unit, 0, 0, -unit, ground.area.x - box.x * unit, ground.area.y + ground.area.h + box.y * unit};
  list.DrawStill(ground.picture, lens * place, glass.x / 1920);
  if (isNight && areLampsLit) DrawLight(list, lens);
}

// Pools of light under the lamps.
void MapPicture::DrawLight(DrawList& list, const Affine& lens) const {
  constexpr Vec2 size{4.2f, 2.6f};
  constexpr Colour warm{255, 205, 110, 105};
  Pictures& pictures = Graphics::Get().pictures;
  const Picture glow = pictures.Find("effects/glow");
  const Rect box = pictures.Box(glow);
  for (const Scenery::Thing& thing : standing)
    if (thing.IsLamp()) {
      const Vec2 corner = thing.foot + Vec2{-size.x, size.y} / 2;
      list.DrawTurned(glow, lens * Affine{size.x / box.w, 0, 0, -size.y / box.h, corner.x, corner.y}, 0,
                      {.tint = warm});
    }
}

void MapPicture::DrawThing(DrawList& list, const Affine& lens, const Scenery::Thing& resting, float time) const {
  const Scenery::Thing thing = time > 0 ? Breath::Moved(resting, time) : resting;
  const Affine place = lens * thing.Place(Graphics::Get().pictures.Box(thing.picture));
  const Colour light = isNight && !thing.IsLamp() ? night : white;
  const bool isSeen = time == 0 || thing.life != Scenery::Life::Turns;
  if (isSeen) list.DrawStill(thing.picture, place, std::sqrt(std::abs(place.Determinant())), {.tint = light});
  if (time > 0) Breath(time, list, lens, light).Draw(thing);
}

}  // namespace Drevan
