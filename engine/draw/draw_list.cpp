#include "engine/draw/draw_list.h"

#include "engine/draw/text.h"
#include "engine/draw/theme.h"

namespace Engine {

namespace {

// What is neither turned nor resized lies best on whole pixels.
float Snap(float x) { return std::floor(x + 0.5f); }

// The next size in steps of half an octave, so that particles of all sizes share a few drawings.
float Step(const Affine& place) {
  float zoom = std::max({std::hypot(place.xx, place.xy), std::hypot(place.yx, place.yy), 0.02f});
  return std::exp2(std::ceil(2 * std::log2(zoom) - 0.01f) / 2);
}

Vec2 Left(Vec2 along) { return Vec2{-along.y, along.x}.Normalized(); }

// Where the edges left of two neighbouring lines meet, for lines one unit apart; sharp corners are cut.
Vec2 Mitre(Vec2 before, Vec2 after) {
  Vec2 a = Left(before), b = Left(after), sum = a + b;
  if (a == Vec2{}) return b;
  if (b == Vec2{}) return a;
  return sum * (1 / std::max(0.5f, 0.5f * sum.LengthSquared()));
}

float Area(std::span<const Vec2> corners) {
  float area = 0;
  for (std::size_t i = 0; i < corners.size(); i++) area += Cross(corners[i], corners[(i + 1) % corners.size()]);
  return area / 2;
}

// Cuts a simple polygon with a positive area into triangles, ear by ear.
void Triangulate(std::span<const Vec2> corners, std::vector<std::uint16_t>& triangles) {
  std::vector<std::uint16_t> left(corners.size());
  for (std::size_t i = 0; i < left.size(); i++) left[i] = std::uint16_t(i);
  for (std::size_t i = 0, failed = 0; left.size() >= 3 && failed <= left.size(); i++) {
    std::size_t n = left.size();
    std::uint16_t a = left[i % n], b = left[(i + 1) % n], c = left[(i + 2) % n];
    auto right = [&](std::uint16_t from, std::uint16_t to, std::uint16_t point) {
      return Cross(corners[to] - corners[from], corners[point] - corners[from]) < 0;
    };
    bool ear = !right(a, b, c) && std::ranges::none_of(left, [&](std::uint16_t p) {
      return p != a && p != b && p != c && !right(a, b, p) && !right(b, c, p) && !right(c, a, p);
    });
    if (!ear) {
      ++failed;
      continue;
    }
    triangles.insert(triangles.end(), {a, b, c});
    left.erase(left.begin() + long((i + 1) % n));
    failed = 0;
  }
}

}  // namespace

void DrawList::Clear() {
  commands.clear(), vertices.clear(), groups.clear();
  clips.assign(1, everywhere);
  clip = 0, transform = {}, moved = false;
}

Rect DrawList::Clip(const Rect& rect) {
  Rect before = clips[std::size_t(clip)], inner = rect;
  if (moved) {  // the box around it
    Vec2 corners[] = {transform({rect.x, rect.y}), transform({rect.x + rect.w, rect.y}),
                      transform({rect.x, rect.y + rect.h}), transform({rect.x + rect.w, rect.y + rect.h})};
    auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
    auto [top, bottom] = std::ranges::minmax(corners, {}, &Vec2::y);
    inner = {left.x, top.y, right.x - left.x, bottom.y - top.y};
  }
  float x = std::max(before.x, Snap(inner.x)), y = std::max(before.y, Snap(inner.y));
  SetClip({x, y, std::max(std::min(before.x + before.w, Snap(inner.x + inner.w)) - x, 0.0f),
           std::max(std::min(before.y + before.h, Snap(inner.y + inner.h)) - y, 0.0f)});
  return before;
}

void DrawList::SetClip(const Rect& rect) {
  if (clips[std::size_t(clip)] == rect) return;
  clips.push_back(rect);
  clip = int(clips.size()) - 1;
}

void DrawList::SetTransform(const Affine& next) {
  transform = next;
  moved = !(next.xx == 1 && next.xy == 0 && next.yx == 0 && next.yy == 1 && next.x0 == 0 && next.y0 == 0);
}

Rect DrawList::Snapped(const Rect& r) const {
  float x = Snap(r.x), y = Snap(r.y);
  return {x, y, std::max(Snap(r.x + r.w) - x, 1.0f), std::max(Snap(r.y + r.h) - y, 1.0f)};
}

void DrawList::Add(int stamp, const Affine& place, const Look& look, const Edges& part) {
  Affine whole = moved ? transform * place : place;
  if (look.tint.a > 0) commands.push_back({Kind::Drawing, stamp, clip, ToPixel(look.tint), whole, part});
  if (look.flash.a > 0) {
    Pixel light = ToPixel(look.flash.Faded(float(look.tint.a) / 255)) & 0xffffff;
    commands.push_back({Kind::Drawing, stamp, clip, light, whole, part});
  }
}

void DrawList::Draw(Picture picture, const Rect& rect, const Look& look) {
  if (!picture || rect.w <= 0 || rect.h <= 0) return;
  Rect to = Snapped(rect), box = pictures->Box(picture);
  Vec2 scale{to.w / box.w, to.h / box.h}, wanted = scale;
  int stamp = pictures->StampFor(picture, scale, look.grey);
  Affine place{wanted.x / scale.x, 0, 0, wanted.y / scale.y, to.x, to.y};
  if (look.flip) place.xx = -place.xx, place.x0 += to.w;
  Edges part = whole;
  if (look.fill == Look::Fill::Right) part.right = box.w * scale.x * std::clamp(look.amount, 0.0f, 1.0f);
  if (look.fill == Look::Fill::Round && look.amount < 1)
    AddRound(stamp, place, {box.w * scale.x, box.h * scale.y}, look);
  else
    Add(stamp, place, look, part);
}

void DrawList::DrawTurned(Picture picture, const Affine& place, float zoom, const Look& look) {
  // Turned pictures stay sharp when they are drawn from somewhat larger ones.
  DrawPlaced(picture, place, zoom > 0 ? 1.5f * zoom : Step(place), false, look);
}

void DrawList::DrawStill(Picture picture, const Affine& place, float zoom, const Look& look) {
  DrawPlaced(picture, place, zoom, true, look);
}

void DrawList::DrawPlaced(Picture picture, const Affine& place, float zoom, bool isStill, const Look& look) {
  if (!picture || look.tint.a == 0) return;
  Vec2 scale{zoom, zoom};
  int stamp = pictures->StampFor(picture, scale, look.grey);
  Rect box = pictures->Box(picture);
  Vec2 zero = place({box.x, box.y});
  Affine from{place.xx / scale.x, place.xy / scale.x, place.yx / scale.y, place.yy / scale.y, zero.x, zero.y};
  if (isStill && std::abs(std::abs(from.xx) - 1) < 1e-3f && std::abs(from.yy - 1) < 1e-3f)
    from = {std::copysign(1.f, from.xx), 0, 0, 1, Snap(zero.x), Snap(zero.y)};
  if (look.flip) {
    Vec2 across = from.Direction({box.w * scale.x, 0});
    from.xx = -from.xx, from.xy = -from.xy, from.x0 += across.x, from.y0 += across.y;
  }
  Add(stamp, from, look);
}

void DrawList::DrawFrame(const FrameStyle& frame, const Rect& rect, float unit, const Look& look) {
  if (!frame.picture || rect.w <= 0 || rect.h <= 0) return;
  Look tinted = look;
  tinted.tint = look.tint * frame.tint;
  const Edges& border = frame.border;
  if (border == Edges{}) return Draw(frame.picture, rect, tinted);
  Rect to = Snapped(rect), box = pictures->Box(frame.picture);
  float k = frame.stretch ? to.h / box.h : unit;
  Vec2 size{std::max(Snap(box.w * k), 1.0f), std::max(Snap(box.h * k), 1.0f)};
  Vec2 scale{size.x / box.w, size.y / box.h}, wanted = scale;
  int stamp = pictures->StampFor(frame.picture, scale, look.grey);

  // Where the picture is cut along one axis, and where the cuts come to lie.
  struct Cuts {
    float from[4], to[4];
  };
  auto cut = [&](float low, float high, float size, float room) {
    float a = Snap(low * k), b = Snap(high * k);
    if (a + b > room) a = std::floor(room * a / (a + b)), b = room - a;
    return Cuts{{0, a, size - b, size}, {0, a, room - b, room}};
  };
  Cuts x = cut(border.left, border.right, size.x, to.w), y = cut(border.top, border.bottom, size.y, to.h);
  Vec2 drawn{scale.x / wanted.x, scale.y / wanted.y};
  for (int j = 0; j < 3; j++)
    for (int i = 0; i < 3; i++) {
      float w = x.to[i + 1] - x.to[i], h = y.to[j + 1] - y.to[j], fromW = x.from[i + 1] - x.from[i],
            fromH = y.from[j + 1] - y.from[j];
      if (w <= 0 || h <= 0 || fromW <= 0 || fromH <= 0) continue;
      Edges part{x.from[i] * drawn.x, y.from[j] * drawn.y, x.from[i + 1] * drawn.x, y.from[j + 1] * drawn.y};
      Affine place{w / fromW / drawn.x, 0, 0, h / fromH / drawn.y, 0, 0};
      place.x0 = to.x + x.to[i] - part.left * place.xx, place.y0 = to.y + y.to[j] - part.top * place.yy;
      Add(stamp, place, tinted, part);
    }
}

void DrawList::AddRound(int stamp, const Affine& place, Vec2 size, const Look& look) {
  if (look.amount <= 0) return;
  // From the hand over the corners that it hasn't reached yet, up to the top again.
  Vec2 middle = size / 2;
  float hand = (1 - look.amount) * 2 * pi;
  auto edge = [&](float angle) {
    Vec2 way{std::sin(angle), -std::cos(angle)};
    return middle +
           way * std::min(middle.x / std::max(std::abs(way.x), 1e-6f), middle.y / std::max(std::abs(way.y), 1e-6f));
  };
  std::vector<Vec2> rim{edge(hand)};
  float corner = std::atan2(size.x, size.y);
  for (float angle : {corner, pi - corner, pi + corner, 2 * pi - corner})
    if (angle > hand) rim.push_back(edge(angle));
  rim.push_back({middle.x, 0});
  for (Pixel colour : {ToPixel(look.tint), ToPixel(look.flash) & 0xffffff}) {
    if (colour == 0) continue;
    std::vector<Vertex> corners{{place(middle), middle, colour}};
    for (Vec2 point : rim) corners.push_back({place(point), point, colour});
    std::vector<std::uint16_t> order;
    for (std::uint16_t i = 1; i < rim.size(); i++) order.insert(order.end(), {0, i, std::uint16_t(i + 1)});
    AddTriangles(corners, order, stamp);
  }
}

void DrawList::AddTriangles(std::span<const Vertex> corners, std::span<const std::uint16_t> order, int stamp) {
  Command command{Kind::Triangles, stamp, clip};
  command.first = int(vertices.size()), command.count = int(order.size());
  for (std::uint16_t i : order) {
    vertices.push_back(corners[i]);
    vertices.back().at = Outer(vertices.back().at);
  }
  commands.push_back(command);
}

void DrawList::BeginGroup(float alpha) {
  groups.push_back(ToPixel(white.Faded(alpha)));
  if (alpha < 1) commands.push_back({Kind::GroupBegins});
}

void DrawList::EndGroup() {
  if (groups.back() != ~Pixel(0)) commands.push_back({Kind::GroupEnds, -1, 0, groups.back()});
  groups.pop_back();
}

void DrawList::Write(const TextBlock& text, Vec2 to, Colour tint) {
  if (tint.a == 0) return;
  float x = moved ? to.x : Snap(to.x), y = moved ? to.y : Snap(to.y);
  for (const TextBlock::Piece& piece : text.pieces)
    Add(piece.stamp, {1, 0, 0, 1, x + piece.at.x, y + piece.at.y}, {.tint = piece.colour * tint});
}

void DrawList::Fill(const Rect& rect, Colour colour) {
  Rect to = moved ? rect : Snapped(rect);
  Add(-1, {}, {.tint = colour}, {to.x, to.y, to.x + to.w, to.y + to.h});
}

void DrawList::FillPolygon(std::span<const Vec2> corners, Colour colour) {
  std::size_t n = corners.size();
  if (n < 3 || colour.a == 0) return;
  std::vector<Vec2> round(corners.begin(), corners.end());
  if (Area(round) < 0) std::ranges::reverse(round);
  std::vector<Vertex> both(2 * n);  // the edge fades out over one pixel
  std::vector<std::uint16_t> order;
  Triangulate(round, order);
  for (std::size_t i = 0; i < n; i++) {
    Vec2 out = -0.5f * Mitre(round[i] - round[(i + n - 1) % n], round[(i + 1) % n] - round[i]);
    both[i] = {round[i] - out, {}, ToPixel(colour)}, both[n + i] = {round[i] + out, {}, 0};
    auto a = std::uint16_t(i), b = std::uint16_t((i + 1) % n), c = std::uint16_t(a + n), d = std::uint16_t(b + n);
    order.insert(order.end(), {a, c, b, b, c, d});
  }
  AddTriangles(both, order);
}

void DrawList::DrawLines(std::span<const Vec2> points, float width, Colour colour, bool closed) {
  std::size_t n = points.size();
  if (n < 2 || width <= 0) return;
  if (width < 1) colour = colour.Faded(width), width = 1;
  std::vector<Vertex> rows;
  std::vector<std::uint16_t> order;
  float inner = width / 2 - 0.5f, outer = width / 2 + 0.5f;
  for (std::size_t i = 0; i < n; i++) {
    Vec2 before = i > 0 || closed ? points[i] - points[(i + n - 1) % n] : Vec2{};
    Vec2 after = i + 1 < n || closed ? points[(i + 1) % n] - points[i] : Vec2{};
    Vec2 side = Mitre(before, after);
    for (float far : {-outer, -inner, inner, outer})
      rows.push_back({points[i] + side * far, {}, std::abs(far) == outer ? 0 : ToPixel(colour)});
    if (i + 1 == n && !closed) break;
    for (std::size_t strip = 0; strip < 3; strip++) {
      auto a = std::uint16_t(4 * i + strip), b = std::uint16_t(4 * ((i + 1) % n) + strip);
      order.insert(order.end(), {a, b, std::uint16_t(a + 1), std::uint16_t(a + 1), b, std::uint16_t(b + 1)});
    }
  }
  AddTriangles(rows, order);
}

namespace {

std::vector<Vec2> Circle(Vec2 middle, float radius) {
  std::vector<Vec2> points(std::size_t(std::clamp(8 * std::sqrt(radius), 12.0f, 200.0f)));
  for (std::size_t i = 0; i < points.size(); i++) {
    float angle = 2 * pi * float(i) / float(points.size());
    points[i] = middle + radius * Vec2{std::cos(angle), std::sin(angle)};
  }
  return points;
}

}  // namespace

void DrawList::FillCircle(Vec2 middle, float radius, Colour colour) {
  if (radius > 0) FillPolygon(Circle(middle, radius), colour);
}

void DrawList::DrawCircle(Vec2 middle, float radius, float width, Colour colour) {
  if (radius > 0) DrawLines(Circle(middle, radius), width, colour, true);
}

}  // namespace Engine
