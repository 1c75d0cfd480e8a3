#include "game/core/base/text_format.h"

#include <charconv>

#include "engine/base/log.h"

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

std::string Grouped(std::string text) {
  std::size_t first = text.starts_with('-'), end = std::min(text.find('.'), text.size());
  while (end > first + 3) text.insert(end -= 3, 1, ',');
  return text;
}

struct Place {
  std::size_t end = 0;  // behind the closing brace; 0: not a place
  int index = 0;
  std::string_view form;
};

// `at` is behind the opening brace.
Place ReadPlace(std::string_view pattern, std::size_t at) {
  std::size_t close = pattern.find('}', at);
  if (close == pattern.npos) return {};
  std::string_view inside = pattern.substr(at, close - at);
  Place place;
  auto [rest, error] = std::from_chars(inside.data(), inside.data() + inside.size(), place.index);
  if (error != std::errc() || place.index < 0) return {};
  inside.remove_prefix(std::size_t(rest - inside.data()));
  if (!inside.empty() && inside[0] != ':') return {};
  place.form = inside.substr(std::min<std::size_t>(1, inside.size()));
  place.end = close + 1;
  return place;
}

// Calls `text` for each plain stretch and `place` for each place; false when there is a brace that is neither.
template <class Text, class Fill>
bool Walk(std::string_view pattern, Text text, Fill fill) {
  bool sound = true;
  std::size_t from = 0;
  for (std::size_t i = 0; i < pattern.size(); i++) {
    if (pattern[i] != '{' && pattern[i] != '}') continue;
    text(pattern.substr(from, i - from));
    from = i;
    if (i + 1 < pattern.size() && pattern[i + 1] == pattern[i]) {
      from = ++i;
      continue;
    }
    Place place = pattern[i] == '{' ? ReadPlace(pattern, i + 1) : Place();
    if (place.end && fill(place)) {
      from = place.end;
      i = from - 1;
    } else {
      sound = false;
    }
  }
  text(pattern.substr(from));
  return sound;
}

}  // namespace

void TextArgument::AppendTo(std::string& to, std::string_view form) const {
  if (kind == Kind::Text) {
    to += text;
    return;
  }
  const double number = kind == Kind::Whole ? double(whole) : real;
  if (form.empty()) {
    to += kind == Kind::Whole ? std::to_string(whole) : Shortest(real, digits);
  } else if (form[0] == 'n' || form[0] == 'N') {
    int decimals = 2;
    std::from_chars(form.data() + 1, form.data() + form.size(), decimals);
    to += Grouped(Decimals(number, std::clamp(decimals, 0, 15)));
  } else {
    std::string text = Decimals(number, 0);
    std::size_t sign = text.starts_with('-');
    if (text.size() - sign < form.size()) text.insert(sign, form.size() - (text.size() - sign), '0');
    to += text;
  }
}

std::string FormatText(std::string_view pattern, std::initializer_list<TextArgument> arguments) {
  std::string filled;
  bool sound = Walk(
      pattern, [&](std::string_view text) { filled += text; },
      [&](const Place& place) {
        if (place.index >= int(arguments.size())) return false;
        arguments.begin()[place.index].AppendTo(filled, place.form);
        return true;
      });
  if (!sound) Engine::Log::Once(Engine::Log::Level::Error, "can't fill the text: " + std::string(pattern));
  return filled;
}

std::string ShortNumber(float value) {
  const float size = std::abs(value), steps = size >= 99.95f ? 1 : size >= 9.995f ? 10 : 100;
  return Format("{0}", std::nearbyint(value * steps) / steps);
}

bool IsFormat(std::string_view pattern, int arguments) {
  return Walk(
      pattern, [](std::string_view) {}, [&](const Place& place) { return place.index < arguments; });
}

}  // namespace Drevan
