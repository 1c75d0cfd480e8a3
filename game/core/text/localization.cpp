#include "game/core/text/localization.h"

#include <fstream>
#include <sstream>

#include "engine/base/log.h"
#include "game/core/assets/app_package.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"

namespace Corvel::Localization {

using namespace Drevan;

// Lines of "key,text"; a text in quotes may hold commas, doubled quotes and line breaks.
static std::map<std::string, std::string, std::less<>> ReadSheet(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::string all = std::move(std::ostringstream() << stream.rdbuf()).str();
  std::map<std::string, std::string, std::less<>> sheet;
  std::string cells[2];
  int cell = 0;
  bool quoted = false;
  for (std::size_t i = 0; i < all.size(); i++) {
    char c = all[i];
    if (c == '"' && quoted && i + 1 < all.size() && all[i + 1] == '"') {
      cells[cell] += all[++i];
    } else if (c == '"') {
      quoted = !quoted;
    } else if (c == ',' && !quoted && !cell) {
      cell = 1;
    } else if (c == '\n' && !quoted) {
      sheet[std::exchange(cells[0], {})] = std::exchange(cells[1], {});
      cell = 0;
    } else if (c != '\r') {
      cells[cell] += c;
    }
  }
  if (cell) sheet[cells[0]] = cells[1];
  return sheet;
}

LocalizeProvider::Sheet LocalizeProvider::Load(const std::string& culture, std::string_view category) {
  if (category.empty()) throw std::invalid_argument("category is empty");
  return ReadSheet(AppPackage::folder / "Localization" / culture / (ToLower(category) + ".csv"));
}

std::string LocalizeProvider::Get(const std::string& culture, std::string_view category, std::string_view key) {
  auto sheet = data.find(category);
  if (sheet == data.end()) sheet = data.emplace(category, Load(culture, category)).first;
  auto text = sheet->second.find(key);
  return text != sheet->second.end() ? text->second : "#" + std::string(category) + "-" + std::string(key);
}

Localization& Localization::Current() {
  static Localization& current = *new Localization;
  return current;
}

void Localization::SetLocalCultureInfo(const std::string& culture) {
  if (culture.empty() || culture == cultureInfo) return;
  localizeProvider.ClearData();
  cultureInfo = culture;
  Engine::Log::Info("language: " + culture);
  CultureInfoChanged.Emit();
}

// How many arguments fill all places.
static int Places(std::string_view text) {
  for (int count = 0; count < 10; count++)
    if (IsFormat(text, count)) return count;
  return -1;
}

void CheckTexts(ContentCheck& check) {
  const auto folder = AppPackage::folder / "Localization";
  for (const auto& file : std::filesystem::directory_iterator(folder / Locale::DefaultCultureInfo)) {
    const std::string category = file.path().stem();
    const auto original = LocalizeProvider::Load(Locale::DefaultCultureInfo, category);
    for (const auto& culture : std::filesystem::directory_iterator(folder)) {
      const auto sheet = LocalizeProvider::Load(culture.path().filename(), category);
      for (const auto& [key, text] : original) {
        auto found = sheet.find(key);
        const std::string where = culture.path() / (category + ".csv: ") += key;
        if (found == sheet.end()) {
          check.Fault(where + " is missing");
        } else if (int places = Places(found->second); places < 0 || places != Places(text)) {
          check.Fault(where + " has other places to fill than the original: " + found->second);
        }
      }
    }
  }
}

}  // namespace Corvel::Localization
