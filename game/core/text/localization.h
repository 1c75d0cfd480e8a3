#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/dict.h"
#include "engine/base/signal.h"
#include "game/core/text/locale.h"

namespace Drevan {
class ContentCheck;
}

namespace Corvel::Localization {

// The texts of a language, by sheet and key. A sheet is read when one of its texts is first asked for.
class LocalizeProvider {
 public:
  using Sheet = Engine::Dict<std::string, std::string>;
  static Sheet Load(const std::string& culture, std::string_view category);
  // What a translation lacks, or says in a way that can't be filled in, is there in English.
  static Sheet LoadWhole(const std::string& culture, std::string_view category);

  // "#sheet-key" when there is no such text. With a mouse, words of touching are those that common.click_words gives
  // for them: "Tap=Click tap=click".
  std::string Get(const std::string& culture, std::string_view category, std::string_view key);
  void ClearData() { data.clear(), clickWords.reset(); }

 private:
  const std::string* Find(const std::string& culture, std::string_view category, std::string_view key);
  std::map<std::string, Sheet, std::less<>> data;
  std::optional<std::vector<std::pair<std::string, std::string>>> clickWords;
};

// All that the player reads comes from here.
class Localization : public Engine::Tracked {
 public:
  explicit Localization(std::string culture = Locale::GetCultureInfo()) : cultureInfo(std::move(culture)) {}
  static Localization& Current();
  static bool Speaks(const std::string& culture);  // has texts in it, if not all

  const std::string& LocalCultureInfo() const { return cultureInfo; }
  void SetLocalCultureInfo(const std::string& culture);
  Engine::Signal<> CultureInfoChanged;

  std::string Get(std::string_view category, std::string_view key) {
    return localizeProvider.Get(cultureInfo, category, key);
  }
  // By "sheet.key"; none when there is no such text.
  std::optional<std::string> Find(std::string_view sheetAndKey);

 private:
  std::string cultureInfo;
  LocalizeProvider localizeProvider;
};

// Compares languages with the English texts, which it reads once.
class Translations {
 public:
  // Each text that is missing, has other places to fill than the English one, or not all forms that numbers need.
  std::vector<std::string> FaultsOf(const std::string& culture, bool onlyFirst = false);
  bool IsComplete(const std::string& culture);  // only such a language is offered

 private:
  std::map<std::string, LocalizeProvider::Sheet> originals;
};

// No culture's texts have faults.
void CheckTexts(Drevan::ContentCheck& check, const std::string& only = {});

}  // namespace Corvel::Localization

namespace Drevan {
using Corvel::Localization::Localization;
using Corvel::Localization::Translations;
}  // namespace Drevan
