#include "engine/assets/assets.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/graphics.h"
#include "engine/program/bench.h"
#include "engine/widgets/camera.h"
#include "game/battle/flow/landscape/map_picture.h"

namespace Drevan {

using namespace Engine;

namespace {

// A battle's map from nothing, as its first frame needs it.
double Paint(Vec2 screen) {
  Graphics graphics(Assets::Folder().string());
  graphics.pictures.always = true;
  const Vec2 before = Glass::Size();
  Glass::Set(screen);
  const double took = Bench::Milliseconds([&] {
    const MapPicture map("0_0");
    DrawList list(graphics.pictures);
    const float scale = screen.y / 10.8f;
    const Affine lens{scale, 0, 0, -scale, screen.x / 2, screen.y / 2};
    map.DrawGround(list, lens);
    for (const Scenery::Thing& thing : map.standing) map.DrawThing(list, lens, thing);
    graphics.pictures.Preload(list);
  });
  Glass::Set(before);
  return took;
}

[[maybe_unused]] const bool added = [] {
  Bench::Add("map_720", "ms", 400, [] { return Paint({1280, 720}); });
  Bench::Add("map_1080", "ms", 800, [] { return Paint({2340, 1080}); });
  return true;
}();

}  // namespace

}  // namespace Drevan
