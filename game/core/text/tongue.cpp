#include "game/core/text/tongue.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace Drevan {

namespace {

// The order of the forms is that of Unicode's categories: one, few, many, other.
int Only(double) { return 0; }
int OneOrMore(double number) { return number != 1; }
int NoneIsOne(double number) { return number >= 2; }
// 1 | 2 to 4, 22 to 24 and fractions | the rest; in Ukrainian 21 is like 1.
int Slavic(double number, bool isOne) {
  if (number != std::floor(number)) return 1;
  const int last = int(std::fmod(number, 10)), lastTwo = int(std::fmod(number, 100));
  return isOne ? 0 : last >= 2 && last <= 4 && (lastTwo < 12 || lastTwo > 14) ? 1 : 2;
}
int Polish(double number) { return Slavic(number, number == 1); }
int Ukrainian(double number) { return Slavic(number, std::fmod(number, 10) == 1 && std::fmod(number, 100) != 11); }

constexpr std::string_view blank = "\u00a0";  // where no line ends
constexpr Tongue tongues[] = {{"en", ".", ",", 3, "", "{2}/{1}/{0}", " ", 2, OneOrMore},
                              {"de", ",", ".", 3, "", "{2}.{1}.{0}", " ", 2, OneOrMore},
                              {"fr", ",", blank, 3, blank, "{2:00}/{1:00}/{0}", " ", 2, NoneIsOne},
                              {"es", ",", ".", 4, blank, "{2}/{1}/{0}", " ", 2, OneOrMore},
                              {"pt", ",", ".", 3, "", "{2:00}/{1:00}/{0}", " ", 2, NoneIsOne},
                              {"pl", ",", blank, 4, "", "{2}.{1:00}.{0}", " ", 3, Polish},
                              {"uk", ",", blank, 4, "", "{2:00}.{1:00}.{0}", " ", 3, Ukrainian},
                              {"ja", ".", ",", 3, "", "{0}/{1}/{2}", "", 1, Only},
                              {"zh-CN", ".", ",", 3, "", "{0}/{1}/{2}", "", 1, Only}};

const Tongue* current = tongues;

}  // namespace

const Tongue& Tongue::Of(std::string_view culture) {
  const Tongue* known = std::ranges::find(tongues, culture, &Tongue::culture);
  return known == std::end(tongues) ? tongues[0] : *known;
}

const Tongue& Tongue::Current() { return *current; }
void Tongue::Choose(std::string_view culture) { current = &Of(culture); }

std::string Joined(const std::string& first, const std::string& second) {
  return first + std::string(Tongue::Current().sentences) + second;
}

}  // namespace Drevan
