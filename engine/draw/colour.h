#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Engine {

struct Colour {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;

  // "#rgb", "#rrggbb" or "#rrggbbaa"; none for anything else.
  static std::optional<Colour> Parse(std::string_view text);

  Colour Faded(float share) const {
    return {r, g, b, std::uint8_t(float(a) * (share < 0 ? 0 : share > 1 ? 1 : share) + 0.5f)};
  }
  Colour Grey() const;
  // As a tint: white changes nothing.
  friend Colour operator*(Colour a, Colour b) {
    return {std::uint8_t(a.r * b.r / 255), std::uint8_t(a.g * b.g / 255), std::uint8_t(a.b * b.b / 255),
            std::uint8_t(a.a * b.a / 255)};
  }
  friend bool operator==(Colour, Colour) = default;
};

constexpr Colour white{};

}  // namespace Engine
