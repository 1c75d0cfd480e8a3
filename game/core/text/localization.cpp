#include "game/core/text/localization.h"

#include <cctype>
#include <sstream>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/record/csv.h"
#include "engine/widgets/input.h"
#include "game/core/assets/content_check.h"
#include "game/core/assets/read_asset.h"
#include "game/core/base/text_format.h"
#include "game/core/text/tongue.h"

namespace Corvel::Localization {

using namespace Drevan;

// What is wrong with a translation; nothing when it is good.
static std::string FaultOf(const std::string& original, const std::string* text, int forms) {
  if (!text) return "is missing";
  if (text->find_first_of("{}") == text->npos && original.find_first_of("{}") == original.npos) return "";
  const TextPlaces places = PlacesOf(*text, forms), asked = PlacesOf(original, 0);
  if (!places.isSound) return "has a brace without its other half: " + *text;
  if (places.written != asked.written || (places.counted & ~(asked.written | asked.counted)))
    return "has other places to fill than the original: " + *text;
  if (!places.hasForms) return Format("needs {0} forms where a number chooses one: {1}", forms, *text);
  return "";
}

LocalizeProvider::Sheet LocalizeProvider::Load(const std::string& culture, std::string_view category) {
  const std::string path = "Localization/" + culture + "/" + std::string(category);
  auto text = ReadAsset(path, ".csv");
  return text ? Engine::ReadTexts(*text, path + ".csv") : Sheet();
}

LocalizeProvider::Sheet LocalizeProvider::LoadWhole(const std::string& culture, std::string_view category) {
  Sheet sheet = Load(culture, category);
  if (culture == Locale::DefaultCultureInfo) return sheet;
  const int forms = Tongue::Of(culture).forms;
  for (const auto& [key, text] : Load(Locale::DefaultCultureInfo, category))
    if (!FaultOf(text, sheet.Find(key), forms).empty()) sheet[key] = text;
  return sheet;
}

static std::vector<std::pair<std::string, std::string>> ReadPairs(const std::string& text) {
  std::vector<std::pair<std::string, std::string>> pairs;
  std::istringstream words(text);
  for (std::string word; words >> word;)
    if (const std::size_t sign = word.find('='); sign != word.npos && sign > 0)
      pairs.emplace_back(word.substr(0, sign), word.substr(sign + 1));
  return pairs;
}

static void ReplaceWord(std::string& text, const std::string& word, const std::string& other) {
  // Japanese and Chinese words touch their neighbours.
  const bool isSpaced = static_cast<unsigned char>(word[0]) < 0xe3;
  const auto isLetter = [&](std::size_t at) {
    const auto letter = at < text.size() ? static_cast<unsigned char>(text[at]) : 0;
    return letter >= 0x80 || std::isalpha(letter);
  };
  for (std::size_t at = 0; (at = text.find(word, at)) != text.npos; at++)
    if (!isSpaced || (!isLetter(at - 1) && !isLetter(at + word.size()))) text.replace(at, word.size(), other);
}

std::string LocalizeProvider::Get(const std::string& culture, std::string_view category, std::string_view key) {
  const std::string* found = Find(culture, category, key);
  std::string text = found ? *found : "#" + std::string(category) + "-" + std::string(key);
  if (!found || Engine::Input::IsTouchScreen()) return text;
  if (!clickWords) {
    const std::string* words = Find(culture, "common", "click_words");
    clickWords = words ? ReadPairs(*words) : std::vector<std::pair<std::string, std::string>>();
  }
  for (const auto& [tap, click] : *clickWords) ReplaceWord(text, tap, click);
  return text;
}

const std::string* LocalizeProvider::Find(const std::string& culture, std::string_view category, std::string_view key) {
  if (category.empty()) throw std::invalid_argument("category is empty");
  auto sheet = data.find(category);
  if (sheet == data.end()) {
    sheet = data.emplace(category, Sheet()).first;
    try {
      sheet->second = LoadWhole(culture, category);
    } catch (const Engine::FileError& error) {
      Engine::Log::Error(error.what());
    }
  }
  return sheet->second.Find(key);
}

Localization& Localization::Current() {
  static Localization& current = *new Localization;
  return current;
}

void Localization::SetLocalCultureInfo(const std::string& culture) {
  if (culture.empty() || culture == cultureInfo) return;
  localizeProvider.ClearData();
  cultureInfo = culture;
  if (this == &Current()) Tongue::Choose(culture);
  Engine::Log::Info("language: " + culture);
  CultureInfoChanged.Emit();
}

static std::filesystem::path TextsOf(const std::string& culture) {
  return Engine::Assets::Folder() / "Localization" / culture;
}

bool Localization::Speaks(const std::string& culture) { return std::filesystem::is_directory(TextsOf(culture)); }

std::optional<std::string> Localization::Find(std::string_view sheetAndKey) {
  std::size_t dot = sheetAndKey.find('.');
  if (dot == 0 || dot == sheetAndKey.npos) return std::nullopt;
  std::string text = Get(sheetAndKey.substr(0, dot), sheetAndKey.substr(dot + 1));
  return text.starts_with('#') ? std::nullopt : std::optional(text);
}

std::vector<std::string> Translations::FaultsOf(const std::string& culture, bool onlyFirst) {
  if (originals.empty())
    for (const auto& file : std::filesystem::directory_iterator(TextsOf(Locale::DefaultCultureInfo))) {
      const std::string category = file.path().stem();
      originals[category] = LocalizeProvider::Load(Locale::DefaultCultureInfo, category);
    }
  std::vector<std::string> faults;
  const int forms = Tongue::Of(culture).forms;
  for (const auto& [category, original] : originals) {
    const auto sheet = LocalizeProvider::Load(culture, category);
    for (const auto& [key, text] : original) {
      if (std::string fault = FaultOf(text, sheet.Find(key), forms); !fault.empty())
        faults.push_back(Format("{0}/{1}.csv: {2} {3}", culture, category, key, fault));
      if (onlyFirst && !faults.empty()) return faults;
    }
  }
  return faults;
}

bool Translations::IsComplete(const std::string& culture) {
  return culture == Locale::DefaultCultureInfo || (Localization::Speaks(culture) && FaultsOf(culture, true).empty());
}

void CheckTexts(ContentCheck& check, const std::string& only) {
  Translations translations;
  for (const auto& folder : std::filesystem::directory_iterator(TextsOf(""))) {
    if (!folder.is_directory()) continue;
    if (!only.empty() && folder.path().filename() != only) continue;
    const std::string culture = folder.path().filename();
    if (!Locale::IsCulture(culture))
      check.Fault("Localization/" + culture + ": no language of the settings is called so");
    for (const std::string& fault : translations.FaultsOf(culture)) check.Fault(fault);
  }
}

}  // namespace Corvel::Localization
