#include "engine/contacts/contact_grid.h"

#include <bit>

#include "engine/base/geometry.h"

namespace Engine {

namespace {

bool Meet(std::span<const Vec2> polygon, Vec2 middle, float radius) {
  float square = radius * radius;
  for (Vec2 corner : polygon)
    if ((corner - middle).LengthSquared() <= square) return true;
  for (std::size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++)
    if ((NearestOnLine(middle, polygon[last], polygon[i]) - middle).LengthSquared() <= square) return true;
  return IsInside(middle, polygon);
}

bool Meet(std::span<const Vec2> a, std::span<const Vec2> b) {
  for (std::size_t i = 0, before = a.size() - 1; i < a.size(); before = i++) {
    Vec2 along = a[i] - a[before];
    for (std::size_t k = 0, last = b.size() - 1; k < b.size(); last = k++) {
      Vec2 other = b[k] - b[last];
      if (Cross(along, b[last] - a[before]) * Cross(along, b[k] - a[before]) <= 0 &&
          Cross(other, a[before] - b[last]) * Cross(other, a[i] - b[last]) <= 0)
        return true;
    }
  }
  return IsInside(a[0], b) || IsInside(b[0], a);
}

}  // namespace

void ContactGrid::SetMeetings(std::span<const Layers> all) {
  for (std::size_t i = 0; i < layerCount; i++) meetings[i] = i < all.size() ? all[i] : 0;
}

ContactGrid::Id ContactGrid::Add() {
  if (unused.empty()) Grow();
  Id id = unused.back();
  unused.pop_back();
  births[std::size_t(id)] = ++lastBirth;
  return id;
}

void ContactGrid::Grow() {
  std::size_t before = shapes.size(), after = before + std::max<std::size_t>(256, before / 128 * 64), wide = after / 64;
  std::vector<Bits> wider(after * wide);
  for (std::size_t row = 0; row < before; row++) std::copy_n(&touching[row * words], words, &wider[row * wide]);
  touching = std::move(wider);
  words = wide;
  shapes.resize(after);
  outlines.resize(after);
  births.resize(after);
  for (std::size_t id = after; id-- > before;) unused.push_back(Id(id));
}

const std::vector<ContactGrid::Id>& ContactGrid::Remove(Id id) {
  partners.clear();
  for (std::size_t word = 0; word < words; word++) {
    for (Bits left = touching[Row(id) + word]; left; left &= left - 1) {
      partners.push_back(Id(word) * 64 + std::countr_zero(left));
      Flip({id, partners.back()});
    }
  }
  std::sort(partners.begin(), partners.end(), [&](Id a, Id b) { return IsOlder(a, b); });
  shapes[std::size_t(id)] = {};
  unused.push_back(id);
  return partners;
}

void ContactGrid::Flip(Pair pair) {
  touching[Row(pair.a) + Word(pair.b)] ^= Bit(pair.b);
  touching[Row(pair.b) + Word(pair.a)] ^= Bit(pair.a);
}

void ContactGrid::SetHeard(Id id, bool heard, bool lasts) {
  shapes[std::size_t(id)].heard = heard;
  shapes[std::size_t(id)].lasting = lasts;
}

void ContactGrid::SetCircle(Id id, Vec2 middle, float radius) {
  Shape& shape = shapes[std::size_t(id)];
  shape.middle = middle, shape.polygon = false;
  shape.radius = std::isfinite(middle.x + middle.y) ? radius : 0;
}

void ContactGrid::SetPolygon(Id id, std::span<const Vec2> local, const Affine& place) {
  if (local.size() < 3) return SetCircle(id, {}, 0);
  std::vector<Vec2>& corners = outlines[std::size_t(id)];
  corners.resize(local.size());
  std::transform(local.begin(), local.end(), corners.begin(), place);
  Vec2 low = corners[0], high = low;
  float area = 0;
  for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
    low = {std::min(low.x, corners[i].x), std::min(low.y, corners[i].y)};
    high = {std::max(high.x, corners[i].x), std::max(high.y, corners[i].y)};
    area += Cross(corners[last] - corners[0], corners[i] - corners[0]);
  }
  Shape& shape = shapes[std::size_t(id)];
  shape.middle = (low + high) / 2, shape.polygon = true;
  shape.radius = area != 0 && std::isfinite(area) ? Distance(low, high) / 2 : 0;
}

bool ContactGrid::OutlinesMeet(Id a, Id b) const {
  const Shape &one = At(a), &other = At(b);
  const auto &outline = outlines[std::size_t(a)], &second = outlines[std::size_t(b)];
  if (!one.polygon) return !other.polygon || Meet(second, one.middle, one.radius);
  return other.polygon ? Meet(outline, second) : Meet(outline, other.middle, other.radius);
}

bool ContactGrid::StillTouch(Pair pair) const {
  const Shape &a = At(pair.a), &b = At(pair.b);
  float both = a.radius + b.radius;
  return a.radius > 0 && b.radius > 0 && (a.middle - b.middle).LengthSquared() <= both * both && a.layer >= 0 &&
         b.layer >= 0 && LayersMeet(a.layer, b.layer) && OutlinesMeet(pair.a, pair.b);
}

void ContactGrid::Step() {
  begun.clear(), ended.clear(), lasting.clear();
  std::size_t kept = 0;
  for (Pair pair : pairs) {
    if (!Touch(pair.a, pair.b)) continue;  // removed meanwhile
    if (StillTouch(pair)) {
      pairs[kept++] = pair;
      if (At(pair.a).lasting || At(pair.b).lasting) lasting.push_back(pair);
    } else {
      ended.push_back(pair);
      Flip(pair);
    }
  }
  pairs.resize(kept);

  Sort();
  for (const Group& one : groups) {
    for (const Group* other = &one; one.count && other != std::end(groups); other++) {
      if (!other->count || !(one.heard || other->heard) || !LayersMeet(one.layer, other->layer)) continue;
      if (one.count < other->count) {
        Search(one, *other);
      } else {
        Search(*other, one);
      }
    }
  }
  std::sort(begun.begin(), begun.end(),
            [&](Pair x, Pair y) { return x.a != y.a ? IsOlder(x.a, y.a) : IsOlder(x.b, y.b); });
  for (Pair pair : begun) Flip(pair);
  pairs.insert(pairs.end(), begun.begin(), begun.end());
}

// The middle of the world is cut finely. What lies beyond is found as well, only more slowly.
int ContactGrid::Strip(float x) { return int(std::clamp(x * 2 + stripCount / 2, 0.f, stripCount - 1.f)); }

void ContactGrid::Sort() {
  auto groupOf = [&](const Shape& shape) -> Group& { return groups[shape.layer * 2 + shape.heard]; };
  auto counts = [&](const Shape& shape) { return shape.layer >= 0 && shape.radius > 0; };
  for (Group& group : groups) group.count = 0;
  for (const Shape& shape : shapes) {
    if (!counts(shape)) continue;
    Group& group = groupOf(shape);
    if (!group.count++) group = {1, shape.layer, shape.heard, 0, {}};
    group.widest = std::max(group.widest, shape.radius);
    group.starts[Strip(shape.middle.x)]++;
  }
  int end = 0;
  for (Group& group : groups) {
    if (!group.count) continue;
    for (int& start : group.starts) start = end += start;
  }
  items.resize(std::size_t(end));
  hits.resize(std::size_t(end));
  // Each start is still the end of its strip. It moves to the beginning as the strip is filled from behind.
  for (std::size_t id = shapes.size(); id-- > 0;) {
    const Shape& shape = shapes[id];
    if (!counts(shape)) continue;
    items[std::size_t(--groupOf(shape).starts[Strip(shape.middle.x)])] = {shape.middle, shape.radius, Id(id)};
  }
}

void ContactGrid::Search(const Group& searching, const Group& searched) {
  bool itself = &searching == &searched;
  for (int i = searching.starts[0], end = i + searching.count; i < end; i++) {
    const Item one = items[std::size_t(i)];
    float reach = one.radius + searched.widest;
    int k = itself ? i + 1 : searched.starts[Strip(one.middle.x - reach)];
    int last = searched.starts[Strip(one.middle.x + reach) + 1];
    std::size_t count = 0;
    for (; k < last; k++) {
      const Item& other = items[std::size_t(k)];
      float both = one.radius + other.radius;
      hits[count] = other.id;
      count += (one.middle - other.middle).LengthSquared() <= both * both;
    }
    for (std::size_t h = 0; h < count; h++) {
      if (Touch(one.id, hits[h])) continue;
      Pair pair = IsOlder(one.id, hits[h]) ? Pair{one.id, hits[h]} : Pair{hits[h], one.id};
      if (OutlinesMeet(pair.a, pair.b)) begun.push_back(pair);
    }
  }
}

bool ContactGrid::Covers(Id id, Vec2 point) const {
  const Shape& shape = At(id);
  if (!((point - shape.middle).LengthSquared() <= shape.radius * shape.radius)) return false;
  return !shape.polygon || IsInside(point, outlines[std::size_t(id)]);
}

}  // namespace Engine
