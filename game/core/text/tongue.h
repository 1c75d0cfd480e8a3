#pragma once

#include <string>
#include <string_view>

namespace Drevan {

// What a language does by rule: how it writes numbers and dates, and which form of a word a number asks for.
struct Tongue {
  std::string_view culture;
  std::string_view decimal, thousands;
  int ungrouped;               // numbers of so many digits have no mark for thousands yet
  std::string_view percent;    // what stands before the sign
  std::string_view date;       // of year, month and day
  std::string_view sentences;  // what stands between two
  int forms;                   // of a word that is counted: "day|days" are two
  int (*form)(double number);

  static const Tongue& Of(std::string_view culture);  // English when nothing is known of it
  static const Tongue& Current();                     // the player's
  static void Choose(std::string_view culture);
};

// Two sentences, one behind the other, for the player.
std::string Joined(const std::string& first, const std::string& second);

}  // namespace Drevan
