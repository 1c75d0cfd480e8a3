#include "engine/draw/colour.h"

namespace Engine {

std::optional<Colour> Colour::Parse(std::string_view text) {
  if (!text.starts_with('#')) return {};
  text.remove_prefix(1);
  bool isShort = text.size() == 3;
  if (!isShort && text.size() != 6 && text.size() != 8) return {};
  std::uint8_t parts[4] = {0, 0, 0, 255};
  for (std::size_t i = 0; i < text.size(); i++) {
    char c = text[i] | 32;
    int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
    if (digit < 0) return {};
    if (isShort)
      parts[i] = std::uint8_t(digit * 17);
    else
      parts[i / 2] = std::uint8_t(i % 2 ? parts[i / 2] + digit : digit * 16);
  }
  return Colour{parts[0], parts[1], parts[2], parts[3]};
}

// A little darker than the colour was, so that grey things step back.
Colour Colour::Grey() const {
  auto light = std::uint8_t((r * 3 + g * 6 + b) / 10 * 4 / 5);
  return {light, light, light, a};
}

}  // namespace Engine
