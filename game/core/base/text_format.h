#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/letters.h"

namespace Drevan {

// One thing to put into a text.
class TextArgument {
 public:
  TextArgument(std::string_view text) : text(text), kind(Kind::Text) {}
  TextArgument(const std::string& text) : TextArgument(std::string_view(text)) {}
  TextArgument(const char* text) : TextArgument(std::string_view(text)) {}
  template <class T>
  requires std::is_integral_v<T> TextArgument(T number) : whole(number), kind(Kind::Whole) {}
  TextArgument(float number) : real(number), kind(Kind::Real), digits(7) {}
  TextArgument(double number) : real(number), kind(Kind::Real), digits(15) {}

  void AppendTo(std::string& to, std::string_view form) const;

 private:
  enum class Kind : std::uint8_t { Text, Whole, Real };
  std::string_view text;
  union {
    std::int64_t whole;
    double real;
  };
  Kind kind;
  int digits = 0;  // that such a number holds
};

// Fills the places {0}, {1}, ... of a text; {{ and }} stand for the braces themselves. {0:00} writes at least two
// digits, {0:n0} groups thousands and rounds to as many decimals as it says. A place that nothing belongs to stays as
// it is and is logged once.
std::string FormatText(std::string_view pattern, std::initializer_list<TextArgument> arguments);
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatText(pattern, {TextArgument(arguments)...});
}
// A measured number as players read it: to three figures, or whole.
std::string ShortNumber(float value);
// Whether a text has only places that so many arguments can fill.
bool IsFormat(std::string_view pattern, int arguments);

using Engine::ToLower;
using Engine::ToUpper;

}  // namespace Drevan
