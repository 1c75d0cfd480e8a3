#include "engine/draw/raster.h"

#include "engine/draw/polygons.h"
#include "engine/draw/rows.h"
#include "engine/draw/workers.h"

namespace Engine {

namespace {

// A quantity that changes evenly over the target.
struct Slope {
  float x = 0, y = 0, at = 0;
  float operator()(float px, float py) const { return px * x + py * y + at; }
};

struct Shape {
  Polygon polygon;
  int top, bottom, left, right;  // within the clip
  Slope u, v, parts[4];
  std::uint64_t mark = 0;  // another one for whatever looks different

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
  for (int i = 2; i + 1 < polygon.count; i++)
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
  for (int i = 0; i < polygon.count; i++) {
    Vec2 a = polygon.corners[std::size_t(i)].at, b = polygon.corners[std::size_t((i + 1) % polygon.count)].at;
    if (a.y > b.y) std::swap(a, b);  // the same way round for both neighbours of an edge
    if (!(a.y <= y && y < b.y)) continue;
    float x = a.x + (b.x - a.x) * ((y - a.y) / (b.y - a.y));
    from = std::min(from, x), to = std::max(to, x);
  }
  return from < to;
}

// Of a row that begins at `begin`, what lies from `from` to `to`.
void FillRow(const Shape& shape, const Bitmap* page, Pixel* row, int begin, int from, int to, float y) {
  const Pixel colour = shape.polygon.corners[0].colour;
  row += from;
  const int count = to - from;
  if (!page) {
    if (shape.polygon.even) return FastRows::Fill(row, count, colour);
    Gradient colours;
    for (int i = 0; i < 4; i++)
      colours.step[i] = shape.parts[i].x, colours.row[i] = y * shape.parts[i].y, colours.at[i] = shape.parts[i].at;
    return FastRows::Fill(row, count, colours, from);
  }

  // Places on the page, from the middle of each pixel.
  auto fixed = [](float value) { return int(std::lround(value * 65536)); };
  Track track{fixed(shape.u(float(begin) + 0.5f, y) - 0.5f), fixed(shape.v(float(begin) + 0.5f, y) - 0.5f),
              fixed(shape.u.x), fixed(shape.v.x)};
  track.u += (from - begin) * track.du, track.v += (from - begin) * track.dv;
  // Drawn for just this place: pixel upon pixel.
  auto isWhole = [](int place) { return std::abs(((place + 32768) & 65535) - 32768) < 512; };
  if (colour == ~Pixel(0) && track.du == 65536 && track.dv == 0 && isWhole(track.u) && isWhole(track.v))
    FastRows::Copy(row, count, page->Row((track.v + 32768) >> 16) + ((track.u + 32768) >> 16));
  else
    FastRows::Sample(row, count, *page, track, colour);
}

struct Part {
  int left, top, right, bottom;
};

void PaintPart(const std::vector<Shape>& shapes, const Stamps& stamps, Bitmap& target, const Part& part) {
  if (part.left == part.right) return;
  std::vector<Bitmap> layers;  // what the open groups have gathered in these rows
  auto row = [&](int y) { return layers.empty() ? target.Row(y) : layers.back().Row(y - part.top); };
  for (const Shape& shape : shapes) {
    const int top = std::max(part.top, shape.top), bottom = std::min(part.bottom, shape.bottom);
    const int low = std::max(part.left, shape.left), high = std::min(part.right, shape.right);
    if (shape.polygon.kind == DrawList::Kind::GroupBegins) {
      layers.emplace_back(target.width, part.bottom - part.top);
    } else if (shape.polygon.kind == DrawList::Kind::GroupEnds) {
      const Bitmap layer = std::move(layers.back());
      layers.pop_back();
      const unsigned share = shape.polygon.corners[0].colour >> 24;
      for (int y = top; y < bottom && low < high; y++)
        FastRows::Cover(row(y) + low, high - low, layer.Row(y - part.top) + low, share);
    } else if (low < high) {
      const Bitmap* page = shape.polygon.page < 0 ? nullptr : &stamps.Pages()[std::size_t(shape.polygon.page)].bitmap;
      for (int y = top; y < bottom; y++) {
        float middle = float(y) + 0.5f, from, to;
        if (!Reach(shape.polygon, middle, from, to)) continue;
        const int begin = std::max(int(std::ceil(from - 0.5f)), shape.left);
        const int left = std::max(begin, low), right = std::min(int(std::ceil(to - 0.5f)), high);
        if (left < right) FillRow(shape, page, row(y), begin, left, right, middle);
      }
    }
  }
}

std::uint64_t MarkOf(const Shape& shape, const Stamps& stamps) {
  const Polygon& polygon = shape.polygon;
  if (polygon.kind == DrawList::Kind::GroupBegins) return 1;
  const auto corners = std::as_bytes(std::span(polygon.corners.data(), std::size_t(polygon.count)));
  std::uint64_t mark = std::hash<std::string_view>()({reinterpret_cast<const char*>(corners.data()), corners.size()});
  const int page = polygon.page < 0 ? -1 : stamps.Pages()[std::size_t(polygon.page)].id;
  for (int part :
       {int(polygon.kind), int(polygon.corners[0].colour), page, shape.left, shape.right, shape.top, shape.bottom})
    mark = (std::rotl(mark, 23) ^ std::uint64_t(part)) * 0x9e3779b97f4a7c15u;
  return mark;
}

// `tiles`: what each part of the target shows; those that stay as they are aren't drawn again.
void Paint(const DrawList& list, std::span<const DrawList::Command> commands, const Stamps& stamps, Bitmap& target,
           std::vector<std::uint64_t>* tiles = nullptr) {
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
      for (int i = 0; i < 4; i++)
        shape.parts[i] = Through(polygon, [i](const Corner& corner) { return float(corner.colour >> (8 * i) & 255); });
    }
    if (!open.empty()) shapes[open.back()].Hold(shape);
    shapes.push_back(shape);
  });

  const int bands = std::min(target.height, Workers::Count() == 1 && !tiles ? 1 : 4 * Workers::Count());
  const int columns = tiles ? std::min(target.width, 16) : 1;
  if (tiles) {
    tiles->resize(std::size_t(bands * columns));
    for (Shape& shape : shapes) shape.mark = MarkOf(shape, stamps);
  }
  Workers::Each(bands, [&](int band) {
    const int first = target.height * band / bands, last = target.height * (band + 1) / bands;
    const auto paint = [&](int from, int to) { PaintPart(shapes, stamps, target, {from, first, to, last}); };
    if (!tiles) return paint(0, target.width);
    int from = 0;  // tiles side by side are drawn together
    for (int column = 0; column < columns; column++) {
      const int left = target.width * column / columns, right = target.width * (column + 1) / columns;
      std::uint64_t mark = 1;
      for (const Shape& shape : shapes)
        if (shape.mark == 1 || (shape.left < right && shape.right > left && shape.top < last && shape.bottom > first))
          mark = (std::rotl(mark, 23) ^ shape.mark) * 0x9e3779b97f4a7c15u;
      if (std::exchange((*tiles)[std::size_t(band * columns + column)], mark) != mark) continue;
      paint(from, left);
      from = right;
    }
    paint(from, target.width);
  });
}

inline Pixel Middle(Pixel a, Pixel b) { return (a & b) + (((a ^ b) & 0xfefefefe) >> 1); }
inline Pixel Near(Pixel a, Pixel other) { return Middle(a, Middle(a, other)); }

// Fills a bitmap with one of half its size: each pixel leans a quarter towards its neighbours.
void Double(const Bitmap& from, Bitmap& to) {
  const int bands = std::min(to.height, 4 * Workers::Count());
  Workers::Each(bands, [&](int band) {
    std::vector<Pixel> line(std::size_t(from.width) + 2);  // with a neighbour for both ends
    for (int y = to.height * band / bands; y < to.height * (band + 1) / bands; y++) {
      const int next = std::clamp(y / 2 + (y % 2 ? 1 : -1), 0, from.height - 1);
      const Pixel *row = from.Row(y / 2), *other = from.Row(next);
      for (std::size_t x = 0; x + 2 < line.size(); x++) line[x + 1] = Near(row[x], other[x]);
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

void Rasterise(const DrawList& list, Stamps& stamps, Kept& kept) {
  stamps.Prepare(Wanted(list));
  Paint(list, list.Commands(), stamps, kept.picture, &kept.tiles);
}

}  // namespace Engine
