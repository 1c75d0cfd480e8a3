#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/letters.h"

namespace Drevan {

struct Tongue;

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

  // Without a tongue as machines write numbers. Several forms, "day|days", write the one that the number asks for.
  void AppendTo(std::string& to, std::string_view form, const Tongue* tongue) const;

 private:
  enum class Kind : std::uint8_t { Text, Whole, Real };
  std::string_view text;
  union {
    std::int64_t whole;
    double real;
  };
  double Number() const;
  Kind kind;
  int digits = 0;  // that such a number holds
};

// Fills the places {0}, {1}, ... of a text; {{ and }} are the braces themselves. {0:00} writes at least two digits,
// {0:n0} groups thousands and rounds to as many decimals as it says, {0:a} writes a name small, {0:day|days} the word
// alone, in the form that the number needs. A place that nothing belongs to stays as it is and is logged once.
std::string FormatText(std::string_view pattern, std::span<const TextArgument> arguments, const Tongue* tongue);

// For names, files and logs: numbers are written alike everywhere.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  const std::initializer_list<TextArgument> all{TextArgument(arguments)...};
  return FormatText(pattern, {all.begin(), all.size()}, nullptr);
}
// For players, in their language.
const Tongue& PlayersTongue();
template <class... Arguments>
std::string Phrase(std::string_view pattern, const Arguments&... arguments) {
  const std::initializer_list<TextArgument> all{TextArgument(arguments)...};
  return FormatText(pattern, {all.begin(), all.size()}, &PlayersTongue());
}
std::string PhraseOf(std::string_view pattern, const std::vector<std::string>& values);
// A measured number as players read it: to three figures, or whole.
std::string ShortNumber(float value);

// Whether a text has only places that so many arguments can fill.
bool IsFormat(std::string_view pattern, int arguments);
// What a text leaves open, as sets of bits: the places that it writes, and those whose number chooses a form.
struct TextPlaces {
  unsigned written = 0, counted = 0;
  bool isSound = true;   // every brace belongs to a place
  bool hasForms = true;  // as many as asked for, wherever a number chooses
};
TextPlaces PlacesOf(std::string_view pattern, int forms);

using Engine::ToLower;
using Engine::ToUpper;

}  // namespace Drevan
