#include "game/core/text/locale.h"

#include <algorithm>
#include <cstdlib>

#include "engine/base/log.h"

namespace Corvel::Localization {

// By the language's number.
static constexpr const char* cultures[] = {"af", "ar", "eu", "be", "bg", "ca", "zh-CN", "cs",    "da",   "nl", "en",
                                           "et", "fo", "fi", "fr", "de", "el", "he",    "hu",    "is",   "id", "it",
                                           "ja", "ko", "lv", "lt", "no", "pl", "pt",    "ro",    "ru",   "hr", "sk",
                                           "sl", "es", "sv", "th", "tr", "uk", "vi",    "zh-CN", "zh-TW"};

std::vector<int> Locale::SupportLanguages() {
  std::vector<int> all;
  for (int i = 0; i < int(std::size(cultures)); i++) all.push_back(i);
  return all;
}

bool Locale::IsSupportLanguage(int language) { return language >= 0 && language < int(std::size(cultures)); }

bool Locale::IsCulture(const std::string& name) { return std::ranges::find(cultures, name) != std::end(cultures); }

std::string Locale::GetCultureInfoByLanguage(int language, const std::string& otherwise) {
  if (IsSupportLanguage(language)) return cultures[language];
  Engine::Log::Warning(language == Unknown ? "The system language of this application is Unknown"
                                           : "The system language of this application cannot be found!");
  return otherwise;
}

int Locale::SystemLanguage() {
  std::string_view device;
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(variable); value && *value && device.empty()) device = value;
  if (device.starts_with("nb") || device.starts_with("nn")) device = "no";
  if (device.starts_with("zh_TW") || device.starts_with("zh_HK")) return 41;
  for (int i = 0; i < int(std::size(cultures)); i++)
    if (device.size() >= 2 && device.substr(0, 2) == std::string_view(cultures[i]).substr(0, 2) &&
        (device.size() == 2 || !std::isalpha(static_cast<unsigned char>(device[2]))))
      return i;
  return Unknown;
}

}  // namespace Corvel::Localization
