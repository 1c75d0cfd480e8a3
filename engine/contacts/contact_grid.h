#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/vec.h"

namespace Engine {

// Finds out which shapes touch, step by step. It knows numbered shapes on numbered layers and nothing of scene objects.
// Only pairs whose layers meet, and of which somebody hears, are looked at.
class ContactGrid {
 public:
  using Id = int;
  using Layers = std::uint32_t;  // a bit for each
  static constexpr int layerCount = 32;
  struct Pair {
    Id a, b;  // the older first
  };

  // Whom each layer meets. Both layers of a pair must say so.
  void SetMeetings(std::span<const Layers> meetings);

  Id Add();
  // Answers whom it touched, the oldest first: good until the next call.
  const std::vector<Id>& Remove(Id id);
  void SetLayer(Id id, int layer) { shapes[std::size_t(id)].layer = std::int8_t(layer); }  // -1 meets nothing
  // Shapes that nobody hears make no pairs among each other. `lasting`: its pairs are listed as long as they last.
  void SetHeard(Id id, bool heard, bool lasting = false);
  // In world units. What has no width touches nothing.
  void SetCircle(Id id, Vec2 middle, float radius);
  void SetPolygon(Id id, std::span<const Vec2> corners, const Affine& place = {});

  // Finds all pairs that touch now, and what changed since the step before. Older shapes come first in each list.
  void Step();
  std::span<const Pair> Begun() const { return begun; }
  std::span<const Pair> Ended() const { return ended; }
  std::span<const Pair> Lasting() const { return lasting; }
  bool Touch(Id a, Id b) const { return touching[Row(a) + Word(b)] & Bit(b); }

  // Needs no step.
  bool Covers(Id id, Vec2 point) const;

 private:
  using Bits = std::uint64_t;
  struct Shape {
    Vec2 middle;
    float radius = 0;  // of the circle around it
    std::int8_t layer = -1;
    bool heard = true, lasting = false, polygon = false;
  };
  // Shapes of one layer, either heard or not, stand together, ordered by the strip of the world that they are in.
  static constexpr int groupCount = 2 * layerCount, stripCount = 64;
  struct Group {
    int count, layer;
    bool heard;
    float widest;
    int starts[stripCount + 1];
  };
  struct Item {
    Vec2 middle;
    float radius;
    Id id;
  };

  static std::size_t Word(Id id) { return std::size_t(id) / 64; }
  static Bits Bit(Id id) { return Bits(1) << (id % 64); }
  std::size_t Row(Id id) const { return std::size_t(id) * words; }
  const Shape& At(Id id) const { return shapes[std::size_t(id)]; }
  static int Strip(float x);
  void Grow();
  void Flip(Pair pair);
  bool LayersMeet(int a, int b) const { return (meetings[a] >> b & meetings[b] >> a & 1) != 0; }
  bool IsOlder(Id a, Id b) const { return births[std::size_t(a)] < births[std::size_t(b)]; }
  bool StillTouch(Pair pair) const;
  bool OutlinesMeet(Id a, Id b) const;
  void Sort();
  void Search(const Group& searching, const Group& searched);

  Layers meetings[layerCount] = {};
  std::vector<Shape> shapes;
  std::vector<std::vector<Vec2>> outlines;  // of the polygons
  std::vector<Id> unused, partners;
  std::vector<std::uint64_t> births;
  std::uint64_t lastBirth = 0;
  std::vector<Pair> pairs;     // that touch, the oldest first
  std::vector<Bits> touching;  // a bit for each pair, in both rows
  std::size_t words = 0;       // in a row

  Group groups[groupCount];
  std::vector<Item> items;
  std::vector<Id> hits;
  std::vector<Pair> begun, ended, lasting;
};

}  // namespace Engine
