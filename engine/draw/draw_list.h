#pragma once

#include <span>
#include <vector>

#include "engine/base/vec.h"
#include "engine/draw/bitmap.h"
#include "engine/draw/pictures.h"

namespace Engine {

struct TextBlock;
struct FrameStyle;

// How something is shown. A tint multiplies, a flash is added where the thing is (white lights it up).
struct Look {
  enum class Fill : std::uint8_t { Whole, Right, Round };

  Colour tint;
  Colour flash{0, 0, 0, 0};
  bool grey = false;
  bool flip = false;        // left and right change places
  Fill fill = Fill::Whole;  // of a picture shows only `amount`: from the left edge to the right,
  float amount = 1;         // or what a hand leaves that takes it away clockwise, from the top on
};

// All that one frame shows, in drawing order. Lengths are pixels of the window, y down. Filling it draws nothing yet; a
// list that is cleared and filled again needs no memory.
class DrawList {
 public:
  explicit DrawList(Pictures& pictures) : pictures(&pictures) {}

  void Clear();
  bool Empty() const { return commands.empty(); }

  // A picture, stretched into a rectangle. It is put on whole pixels, so that it is sharp and neighbours meet.
  void Draw(Picture picture, const Rect& to, const Look& look = {});
  // A picture or part by its own coordinates. `zoom`: pixels a unit when it isn't squashed or stretched, for things
  // that keep their size while they move; without it a near size is found from `place`.
  void DrawTurned(Picture picture, const Affine& place, float zoom = 0, const Look& look = {});
  // The same for what stands still: drawn at just `zoom`, and put on whole pixels while that is how it is seen.
  void DrawStill(Picture picture, const Affine& place, float zoom, const Look& look = {});
  // A nine-slice: its border keeps its size and what lies between stretches. `unit`: pixels in a unit of the layout.
  void DrawFrame(const FrameStyle& frame, const Rect& to, float unit, const Look& look = {});

  // A text that was laid out; `to` is the upper left corner of its room.
  void Write(const TextBlock& text, Vec2 to, Colour tint = {});

  void Fill(const Rect& rect, Colour colour);
  void FillCircle(Vec2 middle, float radius, Colour colour);
  void DrawCircle(Vec2 middle, float radius, float width, Colour colour);
  void DrawLines(std::span<const Vec2> points, float width, Colour colour, bool closed = false);
  void FillPolygon(std::span<const Vec2> corners, Colour colour);  // without holes

  // What is drawn until the group ends fades as one, so that nothing shines through it. Groups may hold groups.
  void BeginGroup(float alpha);
  void EndGroup();

  // Nothing shows outside of the rectangle, nor of the one that held before. Returns the latter, to be set again.
  Rect Clip(const Rect& rect);
  void SetClip(const Rect& rect);
  // Moves all that follows: a popup that grows, a pressed button. Sizes are still chosen for the place at rest.
  void SetTransform(const Affine& transform);

  // What the list consists of, for whoever shows it.
  static constexpr Edges whole{-1e6f, -1e6f, 1e6f, 1e6f};
  struct Vertex {
    Vec2 at, on;  // on: in the pixels of the stamp's drawing
    Pixel colour;
  };
  enum class Kind : std::uint8_t { Drawing, Triangles, GroupBegins, GroupEnds };
  struct Command {
    Kind kind = Kind::Drawing;
    int stamp = -1;  // none: plain colour
    int clip = 0;
    Pixel colour = ~0u;        // alpha 0 adds to what is there
    Affine place;              // from the stamp's drawing to the window
    Edges part = whole;        // what of the drawing shows, from edge to edge
    int first = 0, count = 0;  // of the triangles' vertices
  };
  const std::vector<Command>& Commands() const { return commands; }
  const std::vector<Vertex>& Vertices() const { return vertices; }
  const std::vector<Rect>& Clips() const { return clips; }

 private:
  Rect Snapped(const Rect& rect) const;
  Vec2 Outer(Vec2 point) const { return moved ? transform(point) : point; }
  void Add(int stamp, const Affine& place, const Look& look, const Edges& part = whole);
  void DrawPlaced(Picture picture, const Affine& place, float zoom, bool isStill, const Look& look);
  void AddRound(int stamp, const Affine& place, Vec2 size, const Look& look);
  void AddTriangles(std::span<const Vertex> corners, std::span<const std::uint16_t> order, int stamp = -1);

  Pictures* pictures;
  std::vector<Command> commands;
  std::vector<Vertex> vertices;
  std::vector<Rect> clips{everywhere};
  std::vector<Pixel> groups;  // how strong the open ones show
  int clip = 0;
  Affine transform;
  bool moved = false;
  static constexpr Rect everywhere{-1e6f, -1e6f, 2e6f, 2e6f};
};

}  // namespace Engine
