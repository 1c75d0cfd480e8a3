#include "game/core/base/text_format.h"

#include <charconv>

#include "engine/base/log.h"
#include "game/core/base/text_places.h"
#include "game/core/text/tongue.h"

namespace Drevan {

namespace {

std::string Decimals(double number, int decimals) {
  char buffer[400];
  return std::string(buffer, std::to_chars(buffer, std::end(buffer), number, std::chars_format::fixed, decimals).ptr);
}

// As few decimals as tell the number.
std::string Shortest(double number, int digits) {
  if (!std::isfinite(number)) return std::isnan(number) ? "NaN" : number > 0 ? "∞" : "-∞";
  int before = number == 0 ? 1 : int(std::floor(std::log10(std::abs(number)))) + 1;
  std::string text = Decimals(number, std::clamp(digits - before, 0, 40));
  if (text.find('.') != text.npos) text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  return text == "-0" ? "0" : text;
}

// With the marks of a language, for a number as machines write it.
std::string Marked(std::string text, const Tongue& tongue, bool isGrouped) {
  const std::size_t first = text.starts_with('-'), point = std::min(text.find('.'), text.size());
  if (point < text.size()) text.replace(point, 1, tongue.decimal);
  if (isGrouped && point - first > std::size_t(tongue.ungrouped))
    for (std::size_t end = point; end > first + 3;) text.insert(end -= 3, tongue.thousands);
  return text;
}

// The last number in what was written for the player: "<b>1,200</b>", "2/3/4".
double LastNumber(std::string_view text, const Tongue& tongue) {
  std::string number;
  bool isTag = false, isDone = false;
  while (!text.empty() && !isDone) {
    const char letter = text.back();
    const auto cut = [&](std::string_view mark) {
      if (number.empty() || !text.ends_with(mark)) return false;
      text.remove_suffix(mark.size());
      return true;
    };
    if (isTag || letter == '>') {
      isTag = letter != '<';
    } else if (letter >= '0' && letter <= '9') {
      number.insert(0, 1, letter);
    } else if (cut(tongue.decimal)) {
      number.insert(0, 1, '.');
      continue;
    } else if (cut(tongue.thousands)) {
      continue;
    } else {
      isDone = !number.empty();
    }
    text.remove_suffix(1);
  }
  double value = 0;
  std::from_chars(number.data(), number.data() + number.size(), value);
  return value;
}

constexpr std::string_view small = "a";  // names are written without capitals

// "n2" and "00" say how to write the number; everything else but "a" is words.
bool IsWords(std::string_view form) {
  if (form == small) return false;
  const bool isGrouped = form.starts_with('n') || form.starts_with('N');
  return form.find_first_not_of("0123456789", isGrouped) != form.npos;
}

}  // namespace

TextPlace TextPlace::Read(std::string_view pattern, std::size_t at) {
  std::size_t close = pattern.find('}', at);
  if (close == pattern.npos) return {};
  std::string_view inside = pattern.substr(at, close - at);
  TextPlace place;
  auto [rest, error] = std::from_chars(inside.data(), inside.data() + inside.size(), place.index);
  if (error != std::errc() || place.index < 0) return {};
  inside.remove_prefix(std::size_t(rest - inside.data()));
  if (!inside.empty() && inside[0] != ':') return {};
  place.form = inside.substr(std::min<std::size_t>(1, inside.size()));
  place.whole = pattern.substr(at - 1, close + 2 - at);
  return place;
}

double TextArgument::Number() const {
  return kind == Kind::Whole ? double(whole) : kind == Kind::Real ? real : LastNumber(text, PlayersTongue());
}

void TextArgument::AppendTo(std::string& to, std::string_view form, const Tongue* tongue) const {
  if (IsWords(form)) {
    for (int left = PlayersTongue().form(std::abs(Number())); left > 0 && form.find('|') != form.npos; left--)
      form.remove_prefix(form.find('|') + 1);
    to += form.substr(0, form.find('|'));
    return;
  }
  if (kind == Kind::Text) {
    to += form == small ? ToLower(text) : std::string(text);
    return;
  }
  const double number = kind == Kind::Whole ? double(whole) : real;
  if (form.empty() || form == small) {
    const std::string shortest = kind == Kind::Whole ? std::to_string(whole) : Shortest(real, digits);
    to += tongue ? Marked(shortest, *tongue, false) : shortest;
  } else if (form[0] == 'n' || form[0] == 'N') {
    int decimals = 2;
    std::from_chars(form.data() + 1, form.data() + form.size(), decimals);
    to += Marked(Decimals(number, std::clamp(decimals, 0, 15)), tongue ? *tongue : Tongue::Of("en"), true);
  } else {
    std::string text = Decimals(number, 0);
    std::size_t sign = text.starts_with('-');
    if (text.size() - sign < form.size()) text.insert(sign, form.size() - (text.size() - sign), '0');
    to += text;
  }
}

std::string FormatText(std::string_view pattern, std::span<const TextArgument> arguments, const Tongue* tongue) {
  std::string filled;
  bool afterPlace = false;
  bool sound = EachPlace(
      pattern,
      [&](std::string_view text) {
        if (tongue && std::exchange(afterPlace, false) && text.starts_with('%')) filled += tongue->percent;
        filled += text;
      },
      [&](const TextPlace& place) {
        if (place.index >= int(arguments.size())) return false;
        arguments[std::size_t(place.index)].AppendTo(filled, place.form, tongue);
        return afterPlace = true;
      });
  if (!sound) Engine::Log::Once(Engine::Log::Level::Error, "can't fill the text: " + std::string(pattern));
  return filled;
}

std::string PhraseOf(std::string_view pattern, const std::vector<std::string>& values) {
  return FormatText(pattern, std::vector<TextArgument>(values.begin(), values.end()), &PlayersTongue());
}

std::string ShortNumber(float value) {
  const float size = std::abs(value), steps = size >= 99.95f ? 1 : size >= 9.995f ? 10 : 100;
  return Phrase("{0}", std::nearbyint(value * steps) / steps);
}

bool IsFormat(std::string_view pattern, int arguments) {
  return EachPlace(
      pattern, [](std::string_view) {}, [&](const TextPlace& place) { return place.index < arguments; });
}

TextPlaces PlacesOf(std::string_view pattern, int forms) {
  TextPlaces places;
  places.isSound = EachPlace(
      pattern, [](std::string_view) {},
      [&](const TextPlace& place) {
        const bool isCounted = IsWords(place.form);
        (isCounted ? places.counted : places.written) |= 1u << std::min(place.index, 31);
        if (isCounted) places.hasForms &= std::ranges::count(place.form, '|') + 1 == forms;
        return true;
      });
  return places;
}

const Tongue& PlayersTongue() { return Tongue::Current(); }

}  // namespace Drevan
