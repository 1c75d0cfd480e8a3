#pragma once

#include <string>
#include <vector>

namespace Corvel::Localization {

// Languages as the player's settings number them, and the culture of each: the name of its folder of texts.
class Locale {
 public:
  static constexpr int English = 10, Vietnamese = 39, Unknown = 43;
  static constexpr const char* DefaultCultureInfo = "en";

  static std::vector<int> SupportLanguages();
  static bool IsSupportLanguage(int language);
  static bool IsCulture(const std::string& name);
  static std::string GetCultureInfo() { return DefaultCultureInfo; }
  static std::string GetCultureInfoByLanguage(int language, const std::string& otherwise = DefaultCultureInfo);
  // The language that the device is set to.
  static int SystemLanguage();
};

}  // namespace Corvel::Localization

namespace Drevan {
using Corvel::Localization::Locale;
}
