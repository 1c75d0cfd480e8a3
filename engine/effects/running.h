#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/vec.h"

// Effects of battle and screens. A recipe is a list of layers; a layer scatters copies of a picture. Where a copy is
// and how it looks follows from its number and its age alone. So a running effect keeps no particles: it may be paused,
// sped up, drawn twice or not at all, and one seed always gives the same picture. Pixels, seconds and degrees; y points
// down.
namespace Engine::Effects {

inline Vec2 ToPixels(Vec2 place) { return {place.x * pixelsPerUnit, -place.y * pixelsPerUnit}; }

struct Range {
  float from = 0, to = 0;  // each copy draws its own value
};

// Under everything that stands, behind or before its own unit; Around is behind on the far half of an orbit.
enum class Plane : std::uint8_t { Ground, Behind, Front, Around };

// A copy at one moment of its life.
struct Look {
  float slide = 0, rise = 0;  // off its way, to the right and up
  float wide = 1, tall = 1, sway = 0;
  float red = 1, green = 1, blue = 1, alpha = 1;
  float way = 0;  // share of its reach
};

struct Layer {
  static constexpr int steps = 32;

  std::array<std::uint16_t, 4> pictures{};
  std::uint8_t variants = 1;  // each copy is one of so many pictures
  Plane plane = Plane::Front;
  bool once = false;   // not again when the effect loops
  bool rim = false;    // evenly spread on the edge of the area, moving outwards
  bool stays = false;  // left behind when the effect moves
  bool faces = false;  // turned to where it goes
  bool beam = false;   // a line of copies to the effect's target
  bool aims = false;   // copies go to the target
  std::uint16_t count = 1;
  float at = 0, over = 0;  // copies come from this second on, spread over so many seconds
  Range life{1, 1}, size{64, 64}, turn, spin, toward{0, 360}, reach;
  Vec2 place, area;
  float orbit = 0, flat = 1, gravity = 0;
  std::array<Look, steps + 1> looks{};
};

// What an effect does to the unit that it sits on: a short one draws it once more, added up in this colour; a loop
// tints it, so that white becomes this colour.
struct Flash {
  float red = 1, green = 1, blue = 1, strength = 0;
  bool tint = false;
};

struct Hit {
  Vec2 middle, size;
  bool round = true;
};

struct Shake {
  float size = 0, at = 0, life = 0;
};

struct Recipe {
  float length = 0;  // of one round, if it loops
  bool loop = false;
  float fade = 0.25f;  // a loop comes and goes in this time
  float usual = 1;     // scale that the game usually gives it; sizes are as seen at that scale
  float largest = 99;  // it doesn't grow beyond this scale
  float turn = 0;
  bool mirrored = false;
  std::string socket;  // on what and where: "enemy body"
  bool follows = false;
  std::string sound, note;
  Hit hit;  // what the pictures on the ground fill
  Flash flash;
  float flashAt = 0, flashLife = 0;
  Shake shake;
  std::vector<Layer> layers;
  std::array<bool, 4> planes{};  // those where something may be seen
};

struct Place {
  Vec2 at;
  float turn = 0, scale = 1;
  bool mirrored = false;
  Vec2 target;  // the other end of beams
};

// A picture to draw: its middle, its size (height = tall x picture height / picture width) and its colour.
struct Sprite {
  Vec2 at;
  float wide, tall, turn;
  float red, green, blue, alpha;
  std::uint16_t picture;
  Plane plane;
};

class Running {
 public:
  static inline bool isSparse = false;  // of what is scattered in numbers half is left out

  Running(const Recipe& recipe, std::uint32_t seed, const Place& place);

  void Advance(float seconds, const Place& now);
  void Advance(float seconds);  // it stays where it is
  void Stop();                  // a loop fades out
  bool Ended() const;

  void Draw(std::vector<Sprite>& sprites) const;  // appends
  bool Uses(Plane plane) const { return recipe->planes[std::size_t(plane)]; }
  Flash UnitFlash() const;
  Vec2 CameraShake() const;

 private:
  void DrawCopies(const Layer& layer, std::uint32_t round, float since, float alpha,
                  std::vector<Sprite>& sprites) const;
  void DrawBeam(const Layer& layer, std::uint32_t round, float since, float alpha, std::vector<Sprite>& sprites) const;
  float Shown(bool comes) const;
  Vec2 Was(float ago) const;

  const Recipe* recipe;
  std::uint32_t seed;
  double time = 0, stopped = -1;
  Place place;
  std::array<Vec2, 16> track;  // earlier places, newest first
  float sinceTrack = 0;
};

}  // namespace Engine::Effects
