#include "game/core/text/localization.h"

#include <fstream>
#include <sstream>

#include "engine/base/log.h"
#include "game/core/assets/app_package.h"
#include "game/core/base/text_format.h"

namespace Corvel::Localization {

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

std::string LocalizeProvider::Get(const std::string& culture, std::string_view category, std::string_view key) {
  if (category.empty()) throw std::invalid_argument("category is empty");
  auto sheet = data.find(category);
  if (sheet == data.end()) {
    auto file = Drevan::AppPackage::folder / "Localization" / culture / (Drevan::ToLower(category) + ".csv");
    sheet = data.emplace(category, ReadSheet(file)).first;
  }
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

}  // namespace Corvel::Localization
