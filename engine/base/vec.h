#pragma once

#include <cmath>

namespace Engine {

constexpr float pi = 3.14159265358979f;
constexpr float degree = pi / 180;

// Drawings, layouts and effects measure in pixels of the 1920 x 1080 screen; so many lie in a unit of the world.
constexpr float pixelsPerUnit = 93.75f;

struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vec2 operator*(float k, Vec2 a) { return a * k; }
  friend Vec2 operator/(Vec2 a, float k) { return {a.x / k, a.y / k}; }
  Vec2 operator-() const { return {-x, -y}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  Vec2& operator*=(float k) { return *this = *this * k; }
  friend bool operator==(Vec2, Vec2) = default;

  float Length() const { return std::sqrt(x * x + y * y); }
  float LengthSquared() const { return x * x + y * y; }
  Vec2 Normalized() const {
    float length = Length();
    return length > 0 ? *this / length : Vec2{};
  }
};

inline float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }

// A place in the world: x to the right, y up, z is the depth that drawing sorts by (small is near).
struct Vec3 {
  float x = 0, y = 0, z = 0;

  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

  Vec2 Flat() const { return {x, y}; }
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  friend bool operator==(const Vec3&, const Vec3&) = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }

struct Rect {
  float x = 0, y = 0, w = 0, h = 0;  // of the corner with the smallest x and y

  Vec2 Middle() const { return {x + w / 2, y + h / 2}; }
  bool Contains(Vec2 p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
  bool Overlaps(const Rect& o) const { return x < o.x + o.w && o.x < x + w && y < o.y + o.h && o.y < y + h; }
  friend bool operator==(const Rect&, const Rect&) = default;
};

// What is kept free, or keeps its size, along each side.
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;

  friend bool operator==(const Edges&, const Edges&) = default;
};

// Turns, scales and moves points of the plane: (x * xx + y * yx + x0, x * xy + y * yy + y0).
struct Affine {
  float xx = 1, xy = 0, yx = 0, yy = 1, x0 = 0, y0 = 0;

  static Affine Of(Vec2 place, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, place.x, place.y};
    float c = std::cos(degrees * degree), s = std::sin(degrees * degree);
    return {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, place.x, place.y};
  }

  Vec2 operator()(Vec2 p) const { return {p.x * xx + p.y * yx + x0, p.x * xy + p.y * yy + y0}; }
  Vec2 Direction(Vec2 p) const { return {p.x * xx + p.y * yx, p.x * xy + p.y * yy}; }
  // First the inner one, then this.
  Affine operator*(const Affine& inner) const {
    Vec2 x = Direction({inner.xx, inner.xy}), y = Direction({inner.yx, inner.yy}), o = (*this)({inner.x0, inner.y0});
    return {x.x, x.y, y.x, y.y, o.x, o.y};
  }
  float Determinant() const { return xx * yy - xy * yx; }
  // What can't be undone (a scale of 0) answers with the place alone.
  Affine Inverse() const {
    float d = Determinant();
    if (d == 0) return {1, 0, 0, 1, -x0, -y0};
    Affine r{yy / d, -xy / d, -yx / d, xx / d, 0, 0};
    Vec2 o = r.Direction({x0, y0});
    r.x0 = -o.x, r.y0 = -o.y;
    return r;
  }
};

}  // namespace Engine
