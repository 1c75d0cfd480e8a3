#include "engine/widgets/arrange.h"

namespace Engine {

namespace {

float Side(Vec2 v, int axis) { return axis ? v.y : v.x; }

struct Span {
  float at, size;
};

// One axis of a widget in its room: between two edges, at one of them, or aligned. Without a size it fills the rest.
Span Hold(float room, std::optional<float> low, std::optional<float> high, float want, float align) {
  float rest = room - low.value_or(0) - high.value_or(0);
  if (want <= 0 || (low && high)) want = rest;
  return {low ? *low : high ? room - *high - want : (room - want) * align, want};
}

class Arranger {
 public:
  Arranger(const std::vector<Spot>& spots, std::vector<Place>& places) : spots(spots), places(places) {}

  void Measure(int i) {
    const Spot& spot = Of(i);
    const Box& box = *spot.box;
    Vec2 want = spot.natural, pad{box.pad.left + box.pad.right, box.pad.top + box.pad.bottom};
    if (want.x > 0) want.x += pad.x;
    if (want.y > 0) want.y += pad.y;
    if (box.flow != Flow::Free) {
      Sum sum = Children(i);
      Vec2 content = box.flow == Flow::Row      ? Vec2{sum.total.x, sum.most.y}
                     : box.flow == Flow::Column ? Vec2{sum.most.x, sum.total.y}
                                                : GridSize(box, sum);
      want = {std::max(want.x, content.x + pad.x), std::max(want.y, content.y + pad.y)};
    }
    At(i) = {{0, 0, box.size.x ? box.size.x : want.x, box.size.y ? box.size.y : want.y}, 0};
  }

  void PlaceChildren(int i, const Rect& screen) {
    const Spot& spot = Of(i);
    const Box& box = *spot.box;
    const Place place = At(i);
    if (place.scale == 0 || spot.end == i + 1) return;
    scale = place.scale;
    Rect whole{place.rect.x - box.scrolled.x * scale, place.rect.y - box.scrolled.y * scale, place.rect.w,
               place.rect.h};
    corner = {whole.x + box.pad.left * scale, whole.y + box.pad.top * scale};
    room = {whole.w / scale - box.pad.left - box.pad.right, whole.h / scale - box.pad.top - box.pad.bottom};
    if (box.flow == Flow::Row) Line(i, 0);
    if (box.flow == Flow::Column) Line(i, 1);
    if (box.flow == Flow::Grid) Grid(i);
    for (int c = i + 1; c < spot.end; c = Of(c).end) {
      if (!Of(c).shown || (box.flow != Flow::Free && !Of(c).box->loose)) continue;
      const Rect& inside = Of(c).box->bleed ? screen : whole;
      corner = {inside.x, inside.y};
      room = {inside.w / scale, inside.h / scale};
      Put(c, Across(c, 0, 0.5f), Across(c, 1, 0.5f));
    }
  }

 private:
  struct Sum {
    Vec2 total, most;
    float grow = 0;
    int count = 0;
  };

  const Spot& Of(int i) const { return spots[std::size_t(i)]; }
  Place& At(int i) const { return places[std::size_t(i)]; }
  bool InLine(int c) const { return Of(c).shown && !Of(c).box->loose; }
  float Want(int c, int axis) const { return (axis ? At(c).rect.h : At(c).rect.w) * Of(c).box->scale; }

  Sum Children(int i) const {
    Sum sum;
    for (int c = i + 1; c < Of(i).end; c = Of(c).end) {
      if (!InLine(c)) continue;
      float w = Want(c, 0), h = Want(c, 1);
      sum.total += {w, h};
      sum.most = {std::max(sum.most.x, w), std::max(sum.most.y, h)};
      sum.grow += Of(c).box->grow;
      sum.count++;
    }
    sum.total += Of(i).box->gap * float(std::max(0, sum.count - 1));
    return sum;
  }

  static Vec2 GridSize(const Box& box, const Sum& sum) {
    int columns = std::max(1, std::min(box.columns, sum.count)), lines = (sum.count + columns - 1) / columns;
    return {float(columns) * (sum.most.x + box.gap.x) - box.gap.x, float(lines) * (sum.most.y + box.gap.y) - box.gap.y};
  }

  Span Across(int c, int axis, float align) const {
    const Box& box = *Of(c).box;
    Span span = Hold(Side(room, axis), axis ? box.top : box.left, axis ? box.bottom : box.right, Want(c, axis), align);
    if (axis == 0 && box.step.y > 0 && span.size > box.step.x + box.step.y)
      span.size = box.step.x + std::floor((span.size - box.step.x) / box.step.y) * box.step.y;
    return span;
  }

  void Put(int c, Span x, Span y) {
    const Box& box = *Of(c).box;
    float own = box.scale;
    if (box.fit != Fit::None) {
      own = room.y / box.size.y;
      if (box.fit == Fit::Cover) own = std::max(own, room.x / box.size.x);
      y = {(room.y - box.size.y * own) / 2, box.size.y * own};
      x = {box.fit == Fit::Cover ? (room.x - box.size.x * own) / 2 : 0, box.size.x * own};
    }
    At(c) = {{corner.x + (x.at + box.move.x) * scale, corner.y + (y.at + box.move.y) * scale, x.size * scale,
              y.size * scale},
             scale * own};
  }

  // A row (axis 0) or column (1). Free room goes to those that grow; where room lacks, texts give way.
  void Line(int i, int axis) {
    const Box& box = *Of(i).box;
    int end = Of(i).end;
    Sum sum = Children(i);
    float free = Side(room, axis) - Side(sum.total, axis), soft = 0;
    auto isSoft = [&](int c) { return Side(Of(c).box->size, axis) == 0; };
    if (free < 0 && !Of(i).scrolls)
      for (int c = i + 1; c < end; c = Of(c).end)
        if (InLine(c) && isSoft(c)) soft += Want(c, axis);
    bool fromStart = soft > 0 || (free > 0 ? sum.grow > 0 : Of(i).scrolls);
    float at = fromStart ? 0 : free * Side(box.align, axis);
    for (int c = i + 1; c < end; c = Of(c).end) {
      if (!InLine(c)) continue;
      float size = Want(c, axis);
      if (free > 0 && sum.grow > 0) size += free * Of(c).box->grow / sum.grow;
      if (soft > 0 && isSoft(c)) size += free * size / soft;
      Span along{at, size}, across = Across(c, 1 - axis, Side(box.align, 1 - axis));
      Put(c, axis ? across : along, axis ? along : across);
      at += size + Side(box.gap, axis);
    }
  }

  void Grid(int i) {
    const Box& box = *Of(i).box;
    Sum sum = Children(i);
    Vec2 step = sum.most + box.gap;
    int columns = box.columns ? box.columns : std::max(1, int((room.x + box.gap.x) / std::max(step.x, 1.f))), n = 0;
    float top = (room.y - (float((sum.count + columns - 1) / columns) * step.y - box.gap.y)) * box.align.y;
    if (Of(i).scrolls) top = std::max(top, 0.f);
    for (int c = i + 1; c < Of(i).end; c = Of(c).end) {
      if (!InLine(c)) continue;
      int line = n / columns, inLine = std::min(columns, sum.count - line * columns);
      float left = (room.x - (float(inLine) * step.x - box.gap.x)) * box.align.x;
      Put(c, {left + float(n % columns) * step.x, sum.most.x}, {top + float(line) * step.y, sum.most.y});
      n++;
    }
  }

  const std::vector<Spot>& spots;
  std::vector<Place>& places;
  // of the parent that is being filled: its corner in pixels, its room in its own units, and its scale
  Vec2 corner, room;
  float scale = 1;
};

}  // namespace

void Arrange(const std::vector<Spot>& spots, const Ground& ground, std::vector<Place>& places) {
  places.resize(spots.size());
  if (spots.empty()) return;
  Arranger arranger(spots, places);
  for (int i = int(spots.size()) - 1; i >= 0; i--) arranger.Measure(i);
  const Edges& unsafe = ground.unsafe;
  places[0] = {
      {unsafe.left, unsafe.top, ground.size.x - unsafe.left - unsafe.right, ground.size.y - unsafe.top - unsafe.bottom},
      ground.unit};
  for (int i = 0; i < int(spots.size()); i++) arranger.PlaceChildren(i, {0, 0, ground.size.x, ground.size.y});
}

}  // namespace Engine
