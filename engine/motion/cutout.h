#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/vec.h"

// Cut-out animation. A figure is a tree of drawn parts; a motion moves parts by keys and fits every figure that has
// them. Binding the two gives a clip, shared by all units of a kind; per frame a unit only samples and places. Places
// are those of the drawing: pixels, y points down, turns are clockwise.
namespace Engine::Cutout {

enum class Channel : std::uint8_t { Turn, X, Y, Wide, Tall, Alpha };
enum class Ease : std::uint8_t { Smooth, Line, In, Out, Over, Hold };

struct Part {
  std::string name;
  Vec2 pivot;
  std::string parent;           // empty: the usual one
  std::optional<float> points;  // direction in the drawing, in degrees: 0 forward, -90 up; none: never aimed
  float loose = 0;              // 0 stiff to 1 floppy: stays behind and swings on
};

// Where the parts are in the drawing. Part 0, "all", is the whole figure and has no picture.
class Figure {
 public:
  // The whole figure turns about the pivot of its middle: the foot point, or the body of what flies.
  Figure(std::vector<Part> drawn, float size, std::string_view middle = "shadow");

  // Also finds "weapon_arm" and "free_arm"; -1 if the figure has no such part.
  int Find(std::string_view name) const;

  std::vector<Part> parts;
  std::vector<int> parents;
  std::vector<int> order;    // parents first
  std::vector<bool> steady;  // a weapon isn't turned by the arm that holds it
  float size;                // motions move parts by so much more or less

 private:
  int weaponArm = -1, freeArm = -1;
};

struct Key {
  float at;  // share of the length
  float value;
  Ease ease = Ease::Smooth;  // of the way to this key
};

struct Track {
  std::string part;
  Channel channel;
  bool direction;  // the values say where the part points, not how far it is turned
  std::vector<Key> keys;
};

struct Motion {
  float length = 1;
  bool loop = false;
  bool stays = false;  // doesn't go back to rest at its end
  std::vector<Track> tracks;
};
using Motions = std::map<std::string, Motion, std::less<>>;

// How far a part is from its place in the drawing.
struct Offset {
  float turn = 0, x = 0, y = 0, wide = 1, tall = 1, alpha = 1;
};

// Takes a point of the drawing to where the part is now.
struct Placement {
  Affine affine;
  float alpha = 1;
};

class Clip {
 public:
  Clip(const Motion& motion, const Figure& figure, float length);

  // The pose at a share of the length, 0 to 1. Parts that the motion leaves alone are at rest.
  void Sample(float at, std::span<Offset> pose) const;

 private:
  struct Piece {
    float start, a, b, c, d;  // a + b t + c t² + d t³ since the start
  };
  struct Curve {
    std::uint16_t part;
    Channel channel;
    std::uint32_t first, last;
  };

  static std::vector<Piece> Pieces(std::vector<Key> keys, float start, float end, bool loop);
  void Add(int part, Channel channel, const std::vector<Piece>& added);
  bool Moves(int part, Channel channel) const;
  void DropShadow(int shadow);
  void Swing(const Figure& figure, int part, float length, bool loop);

  std::vector<Curve> curves;
  std::vector<Piece> pieces;
};

void Blend(std::span<Offset> pose, std::span<const Offset> next, float weight);
void Overlay(std::span<Offset> pose, std::span<const Offset> above);  // a higher track over a lower one
void Place(const Figure& figure, std::span<const Offset> pose, std::span<Placement> placements);

}  // namespace Engine::Cutout
