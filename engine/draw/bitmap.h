#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/vec.h"
#include "engine/draw/colour.h"

namespace Engine {

// A colour as it is drawn: bytes red, green, blue, alpha from low to high, the colours already multiplied by alpha.
using Pixel = std::uint32_t;

constexpr Pixel ToPixel(Colour c) {
  auto times = [&](unsigned part) { return (part * c.a + 127) / 255; };
  return times(c.r) | times(c.g) << 8 | times(c.b) << 16 | Pixel(c.a) << 24;
}
Colour ToColour(Pixel pixel);

struct Bitmap {
  int width = 0, height = 0;
  std::vector<Pixel> pixels;

  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), pixels(std::size_t(width) * std::size_t(height)) {}

  bool Empty() const { return pixels.empty(); }
  Pixel* Row(int y) { return pixels.data() + std::size_t(y) * std::size_t(width); }
  const Pixel* Row(int y) const { return pixels.data() + std::size_t(y) * std::size_t(width); }
  Pixel At(int x, int y) const { return Row(y)[x]; }
};

// False, with a line in the log, when the file can't be written.
bool SavePng(const Bitmap& bitmap, const std::string& file);

// Part of a drawing in pixels: `left` and `top` say where its corner lies from the drawing's zero. Round it runs a
// clear margin of one pixel.
struct Cut {
  Bitmap bitmap;
  int left = 0, top = 0;
};

// Draws an area of an SVG text (what stands between <svg> and </svg>) at so many pixels a unit. Clear edges are cut
// off. May run on any thread.
Cut DrawSvg(std::string_view content, Rect area, Vec2 zero, Vec2 scale);

}  // namespace Engine
