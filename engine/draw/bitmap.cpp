#include "engine/draw/bitmap.h"

#include <SDL2/SDL_image.h>

#include "engine/base/log.h"

namespace Engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// The smallest part of a surface that holds all that is drawn on it.
SDL_Rect Drawn(const SDL_Surface& surface) {
  auto row = [&](int y) { return static_cast<const Pixel*>(surface.pixels) + std::size_t(y) * surface.pitch / 4; };
  auto clear = [&](int x, int y) { return row(y)[x] >> 24 == 0; };
  auto clearRow = [&](int y) {
    for (int x = 0; x < surface.w; x++)
      if (!clear(x, y)) return false;
    return true;
  };
  int top = 0, bottom = surface.h;
  while (top < bottom && clearRow(top)) ++top;
  while (bottom > top && clearRow(bottom - 1)) --bottom;
  int left = surface.w, right = 0;
  for (int y = top; y < bottom; y++) {
    int x = 0;
    while (x < left && clear(x, y)) ++x;
    left = std::min(left, x);
    for (x = surface.w; x > right && clear(x - 1, y); --x) {
    }
    right = std::max(right, x);
  }
  return {left, top, std::max(right - left, 0), bottom - top};
}

}  // namespace

Colour ToColour(Pixel pixel) {
  unsigned a = pixel >> 24;
  if (a == 0) return {0, 0, 0, 0};
  auto part = [&](int shift) { return std::uint8_t(std::min(255u, ((pixel >> shift & 255) * 255 + a / 2) / a)); };
  return {part(0), part(8), part(16), std::uint8_t(a)};
}

bool SavePng(const Bitmap& bitmap, const std::string& file) {
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, bitmap.width, bitmap.height, 32, SDL_PIXELFORMAT_RGBA32),
                  SDL_FreeSurface);
  if (surface) {
    for (int y = 0; y < bitmap.height; y++) {
      auto* to = reinterpret_cast<Colour*>(static_cast<std::uint8_t*>(surface->pixels) + y * surface->pitch);
      std::transform(bitmap.Row(y), bitmap.Row(y) + bitmap.width, to, ToColour);
    }
    if (IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
  }
  Log::Error(file + ": can't be written: " + SDL_GetError());
  return false;
}

Cut DrawSvg(std::string_view content, Rect area, Vec2 zero, Vec2 scale) {
  if (std::min(scale.x, scale.y) < 0.002f) return {};  // in a window of some pixels; the loader doesn't survive it
  // Whole pixels, so that what was drawn at one size always falls on the same pixels.
  int left = int(std::floor((area.x - zero.x) * scale.x + 0.01f)),
      top = int(std::floor((area.y - zero.y) * scale.y + 0.01f));
  int right = int(std::ceil((area.x + area.w - zero.x) * scale.x - 0.01f));
  int bottom = int(std::ceil((area.y + area.h - zero.y) * scale.y - 0.01f));
  int width = std::max(right - left, 1), height = std::max(bottom - top, 1);
  // In pixels, since the loader keeps the proportions of what is stretched otherwise.
  char head[300];
  std::snprintf(head, sizeof head,
                "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"%d %d %d %d\" width=\"%d\" height=\"%d\">"
                "<g transform=\"matrix(%g 0 0 %g %g %g)\">",
                left, top, width, height, width, height, double(scale.x), double(scale.y), double(-zero.x * scale.x),
                double(-zero.y * scale.y));
  std::string text = head;
  text.append(content).append("</g></svg>");
  SDL_RWops* stream = SDL_RWFromConstMem(text.data(), int(text.size()));
  Surface surface(IMG_LoadSizedSVG_RW(stream, width, height), SDL_FreeSurface);
  SDL_RWclose(stream);
  if (!surface || surface->format->format != SDL_PIXELFORMAT_RGBA32) return {};

  SDL_Rect drawn = Drawn(*surface);
  if (drawn.w == 0) return {};
  Cut cut{Bitmap(drawn.w + 2, drawn.h + 2), left + drawn.x - 1, top + drawn.y - 1};
  for (int y = 0; y < drawn.h; y++) {
    auto* from =
        reinterpret_cast<const Colour*>(static_cast<std::uint8_t*>(surface->pixels) + (drawn.y + y) * surface->pitch);
    std::transform(from + drawn.x, from + drawn.x + drawn.w, cut.bitmap.Row(y + 1) + 1, ToPixel);
  }
  return cut;
}

}  // namespace Engine
