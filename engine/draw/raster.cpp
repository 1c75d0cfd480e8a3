#include "engine/draw/raster.h"

#include "engine/draw/polygons.h"
#include "engine/draw/workers.h"

namespace Engine {

namespace {

// Two of a pixel's four parts lie in each half, with room to multiply them at once.
constexpr Pixel halves = 0x00ff00ff;

// share: 0 to 256
inline Pixel Mix(Pixel a, Pixel b, unsigned share) {
  Pixel low = a & halves, high = a >> 8 & halves;
  low += (((b & halves) - low) * share) >> 8;
  high += (((b >> 8 & halves) - high) * share) >> 8;
  return (low & halves) | (high & halves) << 8;
}

// share: 0 to 255
inline Pixel Share(Pixel a, unsigned share) {
  Pixel low = (a & halves) * share + 0x00800080, high = (a >> 8 & halves) * share + 0x00800080;
  low = (low + (low >> 8 & halves)) >> 8 & halves;
  high = (high + (high >> 8 & halves)) & ~halves;
  return low | high;
}

inline Pixel Times(Pixel a, Pixel b) {
  Pixel result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    unsigned part = (a >> shift & 255) * (b >> shift & 255) + 128;
    result |= (part + (part >> 8)) >> 8 << shift;
  }
  return result;
}

inline Pixel Sum(Pixel a, Pixel b) {
  Pixel result = 0;
  for (int shift = 0; shift < 32; shift += 8)
    result |= std::min(255u, (a >> shift & 255) + (b >> shift & 255)) << shift;
  return result;
}

inline void Blend(Pixel& to, Pixel from) {
  if (from >> 24 == 255)
    to = from;
  else if (from)
    to = from + Share(to, 255 - (from >> 24));
}

// A quantity that changes evenly over the target.
struct Slope {
  float x = 0, y = 0, at = 0;
  float operator()(float px, float py) const { return px * x + py * y + at; }
};

struct Shape {
  Polygon polygon;
  int top, bottom, left, right;  // within the clip
  Slope u, v, parts[4];

  void Hold(const Shape& inner) {
    top = std::min(top, inner.top), bottom = std::max(bottom, inner.bottom);
    left = std::min(left, inner.left), right = std::max(right, inner.right);
  }
};

// A slope through what the corners say. Three corners settle it; where a polygon was cut, the first ones may lie on one
// line, so the widest triangle serves.
template <class Value>
Slope Through(const Polygon& polygon, Value value) {
  auto at = [&](int i) { return polygon.corners[std::size_t(i)].at; };
  auto area = [&](int i) { return Cross(at(i) - at(0), at(i + 1) - at(0)); };
  int widest = 1;
  for (int i = 2; i + 1 < polygon.count; ++i)
    if (std::abs(area(i)) > std::abs(area(widest))) widest = i;
  float whole = area(widest), first = value(polygon.corners[0]);
  if (std::abs(whole) < 1e-9f) return {0, 0, first};
  float b = value(polygon.corners[std::size_t(widest)]) - first,
        c = value(polygon.corners[std::size_t(widest + 1)]) - first;
  Vec2 q = at(widest) - at(0), r = at(widest + 1) - at(0);
  Slope slope{(b * r.y - c * q.y) / whole, (c * q.x - b * r.x) / whole, 0};
  slope.at = first - slope(at(0).x, at(0).y);
  return slope;
}

// Where the row's middle enters and leaves the polygon.
bool Reach(const Polygon& polygon, float y, float& from, float& to) {
  from = 1e9f, to = -1e9f;
  for (int i = 0; i < polygon.count; ++i) {
    Vec2 a = polygon.corners[std::size_t(i)].at, b = polygon.corners[std::size_t((i + 1) % polygon.count)].at;
    if (a.y > b.y) std::swap(a, b);  // the same way round for both neighbours of an edge
    if (!(a.y <= y && y < b.y)) continue;
    float x = a.x + (b.x - a.x) * ((y - a.y) / (b.y - a.y));
    from = std::min(from, x), to = std::max(to, x);
  }
  return from < to;
}

void FillRow(const Shape& shape, const Bitmap* page, Pixel* row, int from, int to, float y) {
  Pixel colour = shape.polygon.corners[0].colour;
  if (!page) {
    if (shape.polygon.even) {
      if (colour >> 24 == 0)
        for (int x = from; x < to; ++x) row[x] = Sum(row[x], colour);
      else
        for (int x = from; x < to; ++x) Blend(row[x], colour);
      return;
    }
    for (int x = from; x < to; ++x) {
      Pixel mixed = 0;
      for (int i = 0; i < 4; ++i)
        mixed |= Pixel(std::clamp(shape.parts[i](float(x) + 0.5f, y) + 0.5f, 0.0f, 255.0f)) << (8 * i);
      Blend(row[x], mixed);
    }
    return;
  }

  // Places on the page in 1/65536 pixels, from the middle of each pixel.
  auto fixed = [](float value) { return int(std::lround(value * 65536)); };
  int u = fixed(shape.u(float(from) + 0.5f, y) - 0.5f), v = fixed(shape.v(float(from) + 0.5f, y) - 0.5f);
  int du = fixed(shape.u.x), dv = fixed(shape.v.x);
  bool adds = colour >> 24 == 0, plain = colour == ~Pixel(0);
  // Drawn for just this place: pixel upon pixel.
  bool same = du == 65536 && dv == 0 && std::abs(((u + 32768) & 65535) - 32768) < 512 &&
              std::abs(((v + 32768) & 65535) - 32768) < 512;
  if (same) {
    const Pixel* texel = page->Row((v + 32768) >> 16) + ((u + 32768) >> 16);
    if (plain) {
      for (int x = from; x < to; ++x) Blend(row[x], *texel++);
      return;
    }
  }
  int width = page->width;
  for (int x = from; x < to; ++x, u += du, v += dv) {
    const Pixel* texel = page->pixels.data() + std::ptrdiff_t(v >> 16) * width + (u >> 16);
    Pixel a = texel[0], b = texel[1], c = texel[width], d = texel[width + 1];
    if (!(a | b | c | d)) continue;
    unsigned across = unsigned(u >> 8 & 255), down = unsigned(v >> 8 & 255);
    Pixel pixel = Mix(Mix(a, b, across), Mix(c, d, across), down);
    if (!plain) pixel = Times(pixel, colour);
    if (adds)
      row[x] = Sum(row[x], pixel);
    else
      Blend(row[x], pixel);
  }
}

void Paint(const DrawList& list, std::span<const DrawList::Command> commands, const Stamps& stamps, Bitmap& target) {
  std::vector<Shape> shapes;
  shapes.reserve(commands.size());
  std::vector<std::size_t> open;  // groups
  EachPolygon(list, commands, stamps, [&](const Polygon& polygon) {
    if (polygon.kind == DrawList::Kind::GroupBegins) {
      open.push_back(shapes.size());
      shapes.push_back({polygon, target.height, 0, target.width, 0});
      return;
    }
    if (polygon.kind == DrawList::Kind::GroupEnds) {
      Shape end = shapes[open.back()];
      end.polygon = polygon;
      open.pop_back();
      if (!open.empty()) shapes[open.back()].Hold(end);
      shapes.push_back(end);
      return;
    }
    std::span corners(polygon.corners.data(), std::size_t(polygon.count));
    auto at = [](const DrawList::Vertex& corner) { return corner.at; };
    auto [left, right] = std::ranges::minmax(corners, {}, [&](auto& corner) { return at(corner).x; });
    auto [top, bottom] = std::ranges::minmax(corners, {}, [&](auto& corner) { return at(corner).y; });
    const Rect& clip = list.Clips()[std::size_t(polygon.clip)];
    auto pixel = [](float edge, int most) { return int(std::clamp(std::ceil(edge - 0.5f), 0.0f, float(most))); };
    Shape shape{polygon};
    shape.left = pixel(std::max(clip.x, left.at.x), target.width);
    shape.right = pixel(std::min(clip.x + clip.w, right.at.x), target.width);
    shape.top = pixel(std::max(clip.y, top.at.y), target.height);
    shape.bottom = pixel(std::min(clip.y + clip.h, bottom.at.y), target.height);
    if (shape.left >= shape.right || shape.top >= shape.bottom) return;
    using Corner = DrawList::Vertex;
    if (polygon.page >= 0) {
      shape.u = Through(polygon, [](const Corner& corner) { return corner.on.x; });
      shape.v = Through(polygon, [](const Corner& corner) { return corner.on.y; });
    } else if (!polygon.even) {
      for (int i = 0; i < 4; ++i)
        shape.parts[i] = Through(polygon, [i](const Corner& corner) { return float(corner.colour >> (8 * i) & 255); });
    }
    if (!open.empty()) shapes[open.back()].Hold(shape);
    shapes.push_back(shape);
  });

  int bands = std::min(target.height, Workers::Count() == 1 ? 1 : 4 * Workers::Count());
  Workers::Each(bands, [&](int band) {
    int first = target.height * band / bands, last = target.height * (band + 1) / bands;
    std::vector<Bitmap> layers;  // what the open groups have gathered in these rows
    auto row = [&](int y) { return layers.empty() ? target.Row(y) : layers.back().Row(y - first); };
    for (const Shape& shape : shapes) {
      int top = std::max(first, shape.top), bottom = std::min(last, shape.bottom);
      if (shape.polygon.kind == DrawList::Kind::GroupBegins) {
        layers.emplace_back(target.width, last - first);
      } else if (shape.polygon.kind == DrawList::Kind::GroupEnds) {
        Bitmap layer = std::move(layers.back());
        layers.pop_back();
        unsigned share = shape.polygon.corners[0].colour >> 24;
        for (int y = top; y < bottom; ++y)
          for (int x = shape.left; x < shape.right; ++x) {
            // Lights may be stronger than their alpha allows, so the sum has a limit.
            Pixel from = Share(layer.Row(y - first)[x], share);
            if (from) row(y)[x] = Sum(from, Share(row(y)[x], 255 - (from >> 24)));
          }
      } else {
        const Bitmap* page = shape.polygon.page < 0 ? nullptr : &stamps.Pages()[std::size_t(shape.polygon.page)].bitmap;
        for (int y = top; y < bottom; ++y) {
          float middle = float(y) + 0.5f, from, to;
          if (!Reach(shape.polygon, middle, from, to)) continue;
          int left = std::max(int(std::ceil(from - 0.5f)), shape.left);
          int right = std::min(int(std::ceil(to - 0.5f)), shape.right);
          if (left < right) FillRow(shape, page, row(y), left, right, middle);
        }
      }
    }
  });
}

inline Pixel Middle(Pixel a, Pixel b) { return (a & b) + (((a ^ b) & 0xfefefefe) >> 1); }
inline Pixel Near(Pixel a, Pixel other) { return Middle(a, Middle(a, other)); }

// Fills a bitmap with one of half its size: each pixel leans a quarter towards its neighbours.
void Double(const Bitmap& from, Bitmap& to) {
  const int bands = std::min(to.height, 4 * Workers::Count());
  Workers::Each(bands, [&](int band) {
    std::vector<Pixel> line(std::size_t(from.width) + 2);  // with a neighbour for both ends
    for (int y = to.height * band / bands; y < to.height * (band + 1) / bands; ++y) {
      const int next = std::clamp(y / 2 + (y % 2 ? 1 : -1), 0, from.height - 1);
      const Pixel *row = from.Row(y / 2), *other = from.Row(next);
      for (std::size_t x = 0; x + 2 < line.size(); ++x) line[x + 1] = Near(row[x], other[x]);
      line.front() = line[1], line.back() = line[line.size() - 2];
      Pixel* out = to.Row(y);
      const Pixel* at = line.data() + 1;
      for (int x = 0; x + 1 < to.width; x += 2, ++at) out[x] = Near(at[0], at[-1]), out[x + 1] = Near(at[0], at[1]);
      if (to.width % 2) out[to.width - 1] = *at;
    }
  });
}

}  // namespace

void Rasterise(const DrawList& list, Stamps& stamps, Bitmap& target, std::size_t halved) {
  stamps.Prepare(Wanted(list));
  const std::span commands = list.Commands();
  if (halved > 0) {
    Bitmap small((target.width + 1) / 2, (target.height + 1) / 2);
    Paint(list, commands.first(halved), stamps, small);
    Double(small, target);
  }
  Paint(list, commands.subspan(halved), stamps, target);
}

}  // namespace Engine
