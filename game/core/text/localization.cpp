#include "game/core/text/localization.h"

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/record/csv.h"
#include "game/core/assets/content_check.h"
#include "game/core/assets/read_asset.h"
#include "game/core/base/text_format.h"

namespace Corvel::Localization {

using namespace Drevan;

LocalizeProvider::Sheet LocalizeProvider::Load(const std::string& culture, std::string_view category) {
  const std::string path = "Localization/" + culture + "/" + std::string(category);
  auto text = ReadAsset(path, ".csv");
  return text ? Engine::ReadTexts(*text, path + ".csv") : Sheet();
}

std::string LocalizeProvider::Get(const std::string& culture, std::string_view category, std::string_view key) {
  if (category.empty()) throw std::invalid_argument("category is empty");
  auto sheet = data.find(category);
  if (sheet == data.end()) {
    sheet = data.emplace(category, Sheet()).first;
    try {
      sheet->second = Load(culture, category);
    } catch (const Engine::FileError& error) {
      Engine::Log::Error(error.what());
    }
  }
  const std::string* text = sheet->second.Find(key);
  return text ? *text : "#" + std::string(category) + "-" + std::string(key);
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

bool Localization::HasTexts(const std::string& culture) {
  return std::filesystem::is_directory(Engine::Assets::Folder() / "Localization" / culture);
}

std::optional<std::string> Localization::Find(std::string_view sheetAndKey) {
  std::size_t dot = sheetAndKey.find('.');
  if (dot == 0 || dot == sheetAndKey.npos) return std::nullopt;
  std::string text = Get(sheetAndKey.substr(0, dot), sheetAndKey.substr(dot + 1));
  return text.starts_with('#') ? std::nullopt : std::optional(text);
}

// How many arguments fill all places.
static int Places(std::string_view text) {
  for (int count = 0; count < 10; count++)
    if (IsFormat(text, count)) return count;
  return -1;
}

void CheckTexts(ContentCheck& check) {
  const auto folder = Engine::Assets::Folder() / "Localization";
  for (const auto& file : std::filesystem::directory_iterator(folder / Locale::DefaultCultureInfo)) {
    const std::string category = file.path().stem();
    const auto original = LocalizeProvider::Load(Locale::DefaultCultureInfo, category);
    for (const auto& culture : std::filesystem::directory_iterator(folder)) {
      if (!culture.is_directory()) continue;
      const auto sheet = LocalizeProvider::Load(culture.path().filename(), category);
      for (const auto& [key, text] : original) {
        const std::string* found = sheet.Find(key);
        const std::string where = Format("{0}/{1}.csv: {2}", culture.path().string(), category, key);
        if (!found) {
          check.Fault(where + " is missing");
        } else if (int places = Places(*found); places < 0 || places != Places(text)) {
          check.Fault(where + " has other places to fill than the original: " + *found);
        }
      }
    }
  }
}

}  // namespace Corvel::Localization
