/*
 * Turns a recipe, a seed and a clock into the sprites of one moment. Advance moves the clock and
 * notes where the effect has been; Draw then works out the living copies afresh and leaves the
 * object as it was. Dice start again from the seed and a number whenever something is drawn, so
 * the order of the dice calls is part of the picture. Stop starts a fade that Shown applies to the
 * alpha, and Ended tells when it is over.
 */
#include "engine/effects/running.h"

namespace Engine::Effects {
namespace {

constexpr float trackStep = 1 / 30.0f;

// A few random numbers for each copy: the same ones in every frame.
class Dice {
 public:
  Dice(std::uint32_t seed, std::uint32_t number) : state(std::uint64_t(seed) << 32 | number) {}

  float operator()() {
    if (left == 0) Roll();
    // One roll serves three numbers, from the upper 48 bits; the lowest 16 are shifted out unread.
    // The result stays below 1, at most 65535/65536.
    --left;
    bits >>= 16;
    return float(bits & 0xffff) * 0x1p-16f;
  }
  float operator()(Range range) { return range.from + (range.to - range.from) * (*this)(); }

 private:
  void Roll() {
    bits = state += 0x9e3779b97f4a7c15u;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9u;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111ebu;
    left = 3;
  }

  std::uint64_t state, bits = 0;
  int left = 0;
};

// Entry i is i/1024 of a full turn. The mask in Direction wraps negative angles too: -90 degrees
// give -256, which becomes 768, or 270 degrees.
const auto directions = [] {
  std::array<Vec2, 1024> table;
  for (std::size_t i = 0; i < table.size(); i++) {
    const float turn = float(i) * 2 * pi / table.size();
    table[i] = {std::cos(turn), std::sin(turn)};
  }
  return table;
}();

// Exact to a third of a degree: enough for sparks, and much faster.
Vec2 Direction(float degrees) { return directions[int(degrees * (1024 / 360.0f)) & 1023]; }

// The share must be below 1, so that i + 1 stays within the 33 looks. A share of 0.11 is step
// 3.52: looks 3 and 4, mixed at 0.52.
Look LookAt(const Layer& layer, float share) {
  const float step = share * Layer::steps;
  const int i = int(step);
  const Look &a = layer.looks[i], &b = layer.looks[i + 1];
  const float t = step - float(i);
  const auto mix = [t](float from, float to) { return from + (to - from) * t; };
  return {mix(a.slide, b.slide), mix(a.rise, b.rise),   mix(a.wide, b.wide), mix(a.tall, b.tall),   mix(a.sway, b.sway),
          mix(a.red, b.red),     mix(a.green, b.green), mix(a.blue, b.blue), mix(a.alpha, b.alpha), mix(a.way, b.way)};
}

}  // namespace

Running::Running(const Recipe& recipe, std::uint32_t seed, const Place& start) : recipe(&recipe), seed(seed) {
  track.fill(start.at);
  Advance(0, start);
}

void Running::Advance(float seconds, const Place& now) {
  place = now;
  // Added to a fresh copy of the caller's place, so nothing piles up from frame to frame. The sign
  // follows the caller's mirroring, so this comes before the recipe's own is mixed in.
  place.turn += place.mirrored ? -recipe->turn : recipe->turn;
  place.mirrored ^= recipe->mirrored;
  place.scale = std::min(place.scale, recipe->largest) / recipe->usual;
  Advance(seconds);
}

void Running::Advance(float seconds) {
  time += seconds;
  // A long frame enters the same place several times, which keeps the entries 1/30 second apart.
  for (sinceTrack += seconds; sinceTrack >= trackStep; sinceTrack -= trackStep) {
    std::shift_right(track.begin(), track.end(), 1);
    track[0] = place.at;
  }
}

void Running::Stop() {
  if (stopped < 0) stopped = time;
}

bool Running::Ended() const {
  if (stopped >= 0 && time >= stopped + recipe->fade) return true;
  return !recipe->loop && time >= recipe->length;
}

float Running::Shown(bool comes) const {
  const auto share = [this](double since) {
    return recipe->fade > 0 ? std::min(1.0f, float(since) / recipe->fade) : 1.0f;
  };
  return (comes && recipe->loop ? share(time) : 1) * (stopped < 0 ? 1 : 1 - share(time - stopped));
}

Vec2 Running::Was(float ago) const {
  // With sinceTrack at 0.01, 0.1 second ago is step 2.7: between entries 2 and 3, at 0.7. Times
  // before the last entry give that entry.
  const float step = (ago - sinceTrack) / trackStep;
  if (step <= 0) {
    const float t = sinceTrack > 0 ? ago / sinceTrack : 0;
    return Lerp(place.at, track[0], t);
  }
  const std::size_t i = std::min(std::size_t(step), track.size() - 2);
  const float t = std::min(step - float(i), 1.0f);
  return Lerp(track[i], track[i + 1], t);
}

void Running::Draw(std::vector<Sprite>& sprites) const {
  for (const Layer& layer : recipe->layers) {
    const bool loops = recipe->loop && !layer.once;
    const auto newest = static_cast<std::int64_t>(loops ? time / recipe->length : 0);
    // Older rounds may still have living copies. With length 1, over 1, life up to 2 and time 0.2,
    // rounds 0, -1 and -2 are drawn; round -3, aged 3.2, ends the search, as still older ones are
    // past it too.
    for (std::int64_t round = newest; round >= (loops ? -9 : 0); --round) {  // a loop starts in full swing
      const float since = float(time - double(round) * recipe->length) - layer.at;
      if (since >= layer.over + layer.life.to) break;
      if (since < 0) continue;
      const auto draw = layer.beam ? &Running::DrawBeam : &Running::DrawCopies;
      (this->*draw)(layer, std::uint32_t(round), since, Shown(!layer.once), sprites);
    }
  }
}

void Running::DrawCopies(const Layer& layer, std::uint32_t round, float since, float alpha,
                         std::vector<Sprite>& sprites) const {
  int first = 0, end = layer.count;
  const float spacing = layer.over / float(layer.count);
  if (spacing > 0) {
    // Only copies that are born and may still live are visited. With spacing 0.1, life up to 0.25
    // and since 0.62 these are 3 to 6; the check of each one's own life drops the rest.
    first = std::max(0, int((since - layer.life.to) / spacing));
    end = std::min(end, int(since / spacing) + 1);
  }
  const Vec2 right = Direction(place.turn);
  const float side = place.mirrored ? -1.0f : 1.0f;
  const auto salt = std::uint32_t(&layer - recipe->layers.data()) << 12 ^ round << 17;

  // A few copies by pure chance would often huddle together, so directions are dealt out evenly.
  const float deal = Dice(seed, salt + 4095)();
  // Steps of 0.618, wrapped at 1, keep neighbours apart: a deal of 0.2 gives 0.2, 0.818, 0.436.
  // The area uses another step, or a copy's direction would follow from its spot.
  const auto even = [deal](int i, float step) {
    const float share = deal + float(i) * step;
    return share - float(int(share));
  };

  const bool isThinned = isSparse && layer.count > 3 && !layer.rim;
  for (int i = first; i < end; i++) {
    // Skipped by number, so the copies that remain look just as they do without thinning.
    if (isThinned && i % 2) continue;
    Dice dice(seed, salt + std::uint32_t(i));
    const float age = since - spacing * float(i), life = dice(layer.life);
    if (age >= life) continue;
    const float share = age / life;
    const Look look = LookAt(layer, share);
    if (look.alpha <= 0) continue;

    float x = layer.place.x + look.slide, y = layer.place.y - look.rise + layer.gravity * age * age / 2;
    float toward = layer.toward.from + (layer.toward.to - layer.toward.from) * even(i, 0.618f);
    Plane plane = layer.plane;
    if (layer.area.x > 0) {
      const float around =
          layer.rim ? 360 * float(i) / float(layer.count) + layer.orbit * share : 360 * even(i, 0.7549f);
      // The root spreads copies evenly over the area; without it they would crowd in the middle.
      const float out = layer.rim ? 1 : std::sqrt(dice());
      const Vec2 spot = Direction(around);
      x += spot.x * layer.area.x * out;
      y += spot.y * layer.area.y * out;
      if (layer.rim) toward += around;
      // y points down, so the upper half of the orbit is the far one.
      if (plane == Plane::Around) plane = spot.y < 0 ? Plane::Behind : Plane::Front;
    }
    if (layer.reach.to > 0) {
      const Vec2 way = Direction(toward);
      const float reach = dice(layer.reach) * look.way;
      x += way.x * reach;
      y += way.y * reach * layer.flat;
    }

    const float size = dice(layer.size) * place.scale;
    const float turn = dice(layer.turn) + dice(layer.spin) * share + look.sway + (layer.faces ? toward : 0);
    const std::uint16_t picture = layer.pictures[layer.variants > 1 ? std::size_t(dice() * layer.variants) : 0];
    Vec2 origin = layer.stays ? Was(age) : place.at;
    if (layer.aims) origin = Lerp(origin, place.target, look.way);
    // Mirrored before it is turned, so the flip is along the effect's own axis, not the screen's.
    x *= side * place.scale;
    y *= place.scale;
    sprites.push_back({origin + Vec2{x * right.x - y * right.y, x * right.y + y * right.x}, size * look.wide * side,
                       size * look.tall, place.turn + turn * side, look.red, look.green, look.blue, look.alpha * alpha,
                       picture, plane});
  }
}

void Running::DrawBeam(const Layer& layer, std::uint32_t round, float since, float alpha,
                       std::vector<Sprite>& sprites) const {
  Dice dice(seed, round);
  const float life = dice(layer.life), size = dice(layer.size) * place.scale;
  if (since >= life) return;
  const Look look = LookAt(layer, since / life);
  const Vec2 start = place.at + layer.place * place.scale, way = place.target - start;
  // Pieces are stretched to fill the beam without a gap: length 300 at size 64 gives 5 pieces,
  // each 60 wide.
  const float length = way.Length(), pieces = std::max(1.0f, std::round(length / size));
  for (float i = 0.5f; i < pieces; i++) {
    const float flip = dice() < 0.5f ? -1.0f : 1.0f;
    sprites.push_back({start + way * (i / pieces), length / pieces, size * look.tall * flip,
                       std::atan2(way.y, way.x) / degree, look.red, look.green, look.blue, look.alpha * alpha,
                       layer.pictures[0], layer.plane});
  }
}

Flash Running::UnitFlash() const {
  Flash flash = recipe->flash;
  const float share = recipe->flashLife > 0 ? float(time - recipe->flashAt) / recipe->flashLife : 0;
  // A short flash is zero before flashAt, then falls evenly: with flashAt 0.1 and flashLife 0.4 it
  // has 0.75 of its strength at 0.2. Without a flashLife it stays at full strength.
  flash.strength *= recipe->loop ? Shown(true) : share >= 0 ? std::max(0.0f, 1 - share) : 0;
  return flash;
}

Vec2 Running::CameraShake() const {
  const Shake& shake = recipe->shake;
  const float since = float(time) - shake.at;
  // This also keeps a shake with no life from dividing by zero below.
  if (since < 0 || since >= shake.life) return {};
  const float size = shake.size * (1 - since / shake.life);
  return {size * std::sin(since * 75), size * std::cos(since * 92)};
}

}  // namespace Engine::Effects
