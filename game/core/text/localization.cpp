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

namespace Corvel::Localization {

using namespace Drevan;

LocalizeProvider::Sheet LocalizeProvider::Load(const std::string& culture, std::string_view category) {
  const std::string path = "Localization/" + culture + "/" + std::string(category);
  auto text = ReadAsset(path, ".csv");
  return text ? Engine::ReadTexts(*text, path + ".csv") : Sheet();
}

static std::vector<std::pair<std::string, std::string>> ReadPairs(const std::string& text) {
  std::vector<std::pair<std::string, std::string>> pairs;
  std::istringstream words(text);
  for (std::string word; words >> word;)
    if (const std::size_t sign = word.find('='); sign != word.npos)
      pairs.emplace_back(word.substr(0, sign), word.substr(sign + 1));
  return pairs;
}

static void ReplaceWord(std::string& text, const std::string& word, const std::string& other) {
  const auto isLetter = [&](std::size_t at) {
    const auto letter = at < text.size() ? static_cast<unsigned char>(text[at]) : 0;
    return letter >= 0x80 || std::isalpha(letter);
  };
  for (std::size_t at = 0; (at = text.find(word, at)) != text.npos; at++)
    if (!isLetter(at - 1) && !isLetter(at + word.size())) text.replace(at, word.size(), other);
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
      sheet->second = Load(culture, category);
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
