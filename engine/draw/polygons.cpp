#include "engine/draw/polygons.h"

namespace Engine {

namespace {

using Vertex = DrawList::Vertex;

Pixel Between(Pixel a, Pixel b, float share) {
  Pixel mixed = 0;
  for (int shift = 0; shift < 32; shift += 8)
    mixed |= Pixel(Lerp(float(a >> shift & 255), float(b >> shift & 255), share) + 0.5f) << shift;
  return mixed;
}

// Cuts off what lies beyond one edge of the stamp: distance(corner) < 0.
template <class Distance>
void Crop(Polygon& polygon, Distance distance) {
  Polygon whole = polygon;
  polygon.count = 0;
  for (int i = 0; i < whole.count; i++) {
    const Vertex &a = whole.corners[std::size_t(i)], &b = whole.corners[std::size_t((i + 1) % whole.count)];
    float from = distance(a.on), to = distance(b.on);
    if (from >= 0) polygon.corners[std::size_t(polygon.count++)] = a;
    if ((from >= 0) != (to >= 0)) {
      float share = from / (from - to);
      polygon.corners[std::size_t(polygon.count++)] = {Lerp(a.at, b.at, share), Lerp(a.on, b.on, share),
                                                       Between(a.colour, b.colour, share)};
    }
  }
}

}  // namespace

std::vector<int> Wanted(const DrawList& list) {
  std::vector<int> wanted;
  wanted.reserve(list.Commands().size());
  for (const DrawList::Command& command : list.Commands())
    if (command.stamp >= 0) wanted.push_back(command.stamp);
  return wanted;
}

void EachPolygon(const DrawList& list, std::span<const DrawList::Command> commands, const Stamps& stamps,
                 const std::function<void(const Polygon&)>& use) {
  Polygon polygon;
  for (const DrawList::Command& command : commands) {
    polygon.kind = command.kind, polygon.clip = command.clip, polygon.page = -1;
    if (command.kind == DrawList::Kind::GroupBegins || command.kind == DrawList::Kind::GroupEnds) {
      polygon.count = 0, polygon.corners[0].colour = command.colour;
      use(polygon);
      continue;
    }
    Edges part = command.part;
    Vec2 onPage;
    if (command.stamp >= 0) {
      const Stamps::Stamp& stamp = stamps[command.stamp];
      if (stamp.page < 0) continue;
      polygon.page = stamp.page;
      // The outer half of the clear margin shows nothing, and beyond it begins another stamp.
      part.left = std::max(part.left, float(stamp.left) + 0.5f),
      part.right = std::min(part.right, float(stamp.left + stamp.width) - 0.5f);
      part.top = std::max(part.top, float(stamp.top) + 0.5f),
      part.bottom = std::min(part.bottom, float(stamp.top + stamp.height) - 0.5f);
      onPage = {float(stamp.x - stamp.left), float(stamp.y - stamp.top)};
    }
    if (command.kind == DrawList::Kind::Drawing) {
      if (part.left >= part.right || part.top >= part.bottom) continue;
      polygon.count = 4, polygon.even = true;
      Vec2 corners[] = {
          {part.left, part.top}, {part.right, part.top}, {part.right, part.bottom}, {part.left, part.bottom}};
      for (std::size_t i = 0; i < 4; i++)
        polygon.corners[i] = {command.place(corners[i]), corners[i] + onPage, command.colour};
      use(polygon);
      continue;
    }
    for (int first = command.first; first < command.first + command.count; first += 3) {
      polygon.count = 3;
      std::copy_n(list.Vertices().begin() + first, 3, polygon.corners.begin());
      polygon.even = polygon.corners[0].colour == polygon.corners[1].colour &&
                     polygon.corners[0].colour == polygon.corners[2].colour;
      if (command.stamp >= 0) {
        Crop(polygon, [&](Vec2 on) { return on.x - part.left; });
        Crop(polygon, [&](Vec2 on) { return part.right - on.x; });
        Crop(polygon, [&](Vec2 on) { return on.y - part.top; });
        Crop(polygon, [&](Vec2 on) { return part.bottom - on.y; });
        for (int i = 0; i < polygon.count; i++) polygon.corners[std::size_t(i)].on += onPage;
      }
      if (polygon.count > 2) use(polygon);
    }
  }
}

}  // namespace Engine
