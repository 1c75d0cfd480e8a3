#include "game/battle/flow/landscape/breath.h"

#include "engine/draw/graphics.h"

namespace Drevan {

using namespace Engine;

using Life = Scenery::Life;

// No two do the same at once.
static float PhaseOf(const Scenery::Thing& thing) {
  const float phase = thing.foot.x * 3.7f + thing.foot.y * 5.3f;
  return phase - std::floor(phase);
}

static std::uint8_t Alpha(float share) { return std::uint8_t(255 * std::clamp(share, 0.f, 1.f)); }

Scenery::Thing Breath::Moved(Scenery::Thing thing, float time) {
  if (thing.life != Life::Floats) return thing;
  const float at = time + 20 * PhaseOf(thing);
  thing.foot += {0.22f * std::sin(0.35f * at), 0.03f * std::sin(1.7f * at)};
  return thing;
}

void Breath::Draw(const Scenery::Thing& thing) const {
  switch (thing.life) {
    case Life::Smokes:
      return Smoke(thing);
    case Life::Turns:
      return Turn(thing);
    case Life::Shines:
      return Flicker(thing);
    case Life::Sheds:
      return Leaf(thing);
    default:
      return;
  }
}

void Breath::DrawPicture(std::string_view address, Vec2 place, float size, Colour tint, float turn) const {
  Pictures& pictures = Graphics::Get().pictures;
  const Picture picture = pictures.Find(address);
  const Rect box = pictures.Box(picture);
  const Vec2 middle = box.Middle();
  const Affine put = Affine::Of(place, turn, Vec2{size, -size} / box.w) * Affine{1, 0, 0, 1, -middle.x, -middle.y};
  list.DrawTurned(picture, lens * put, 0, {.tint = tint * light});
}

void Breath::Smoke(const Scenery::Thing& house) const {
  constexpr Vec2 chimney{222, 6};  // in the drawing
  const Vec2 from = house.Place(Graphics::Get().pictures.Box(house.picture))(chimney);
  for (int i = 0; i < 3; i++) {
    float age = time / 5 + float(i) / 3 + PhaseOf(house);
    age -= std::floor(age);
    const Vec2 way{0.35f * age * age + 0.04f * std::sin(8 * age), 0.85f * age};
    DrawPicture("effects/puff", from + way, 0.12f + 0.26f * age,
                {255, 255, 255, Alpha(0.5f * (1 - age) * std::min(1.f, 6 * age))});
  }
}

// The part that turns about its pivot, over the one that the picture shows at rest.
void Breath::Turn(const Scenery::Thing& mill) const {
  Pictures& pictures = Graphics::Get().pictures;
  const std::vector<Picture>& parts = pictures.Parts(mill.picture);
  const Drawing* drawing = pictures.Taken(mill.picture);
  const Affine place = lens * mill.Place(pictures.Box(mill.picture));
  for (std::size_t i = 0; drawing && i < parts.size(); i++) {
    const Drawing::Part& part = drawing->parts[i];
    const bool isSails = part.name == "sails", isKite = part.name == "kite";
    const float turn = isSails ? 14 * time : isKite ? 7 * std::sin(time) : 0;
    const Affine about = Affine::Of(part.pivot, turn, {1, 1}) * Affine{1, 0, 0, 1, -part.pivot.x, -part.pivot.y};
    list.DrawTurned(parts[i], place * about, 0, {.tint = light});
  }
}

void Breath::Flicker(const Scenery::Thing& lamp) const {
  const float at = time + 30 * PhaseOf(lamp);
  const float light = 0.16f + 0.05f * std::sin(3.1f * at) * std::sin(1.3f * at) + 0.03f * std::sin(11 * at);
  const Vec2 flame = lamp.foot + Vec2{0.16f, 1.15f} * std::abs(lamp.size / 0.62f) * 0.62f;
  DrawPicture("effects/glow", flame, 1.3f, {255, 214, 120, Alpha(light)});
}

// Every ten seconds or so, for a few of them.
void Breath::Leaf(const Scenery::Thing& tree) const {
  constexpr float pause = 11, fall = 3;
  const float at = std::fmod(time + pause * 7 * PhaseOf(tree), pause);
  if (at > fall) return;
  const float age = at / fall;
  const Vec2 way{0.35f * std::sin(7 * age) + 0.5f * age, 1.5f - 1.4f * age};
  DrawPicture("effects/petal", tree.foot + way, 0.13f, {150, 205, 90, Alpha(4 * (1 - age))}, 300 * age);
}

}  // namespace Drevan
