#include "game/core/text/localization.h"

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/files/folders.h"
#include "engine/widgets/input.h"
#include "game/core/assets/content_check.h"
#include "game/core/text/tongue.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/enemy.h"
#include "game/localization_catalogue/r.h"
#include "game/localization_catalogue/ui.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

TEST_F(GameTest, EachTextHasItsAccessor) {
  EXPECT_EQ(L::button::btn_ok(), "OK");
  EXPECT_EQ(L::popup::go_to_shop_question_txt("Gems"), "Would you like more Gems?");
  EXPECT_NE(L::popup::normal_rune_name(), L::gameplay::normal_rune_name());
  EXPECT_EQ(R::enemy::GetNameEnemy(3001), L::enemy::enemy_name_3001());
  EXPECT_EQ(R::enemy::GetWarnEnemy(9999), "#enemy-enemy_warn_9999");
  EXPECT_EQ(R::heroes::GetTagHero(1001), L::heroes::hero_tag_1001());
  // Keys and texts are taken to the letter.
  for (const TextKey& odd : {L::gameplay::dmg_tag_physic, L::gameplay::shard_réource, R::common::format_seconds})
    EXPECT_FALSE(odd().starts_with('#')) << odd();
  EXPECT_EQ(Localization::Current().Get("Spell", "spell_name_4001"),
            Localization::Current().Get("spell", "spell_name_4001"));
  EXPECT_EQ(TimeManager::FormatSecondsToDdhhmmss(93784, "d", "h", "m", "s"), "1d 2h 3m 4s");
}

// Tables and code put keys together from names and numbers, so nothing else would miss one of these.
TEST_F(GameTest, EverySheetHasItsTexts) {
  std::ifstream list("tests/game/data/texts.txt");
  Localization& texts = Localization::Current();
  std::string sheet;
  int keys = 0;
  for (std::string key; std::getline(list, key);) {
    if (key.starts_with('[')) {
      sheet = key.substr(1, key.size() - 2);
      continue;
    }
    keys++;
    EXPECT_FALSE(texts.Get(sheet, key).starts_with("#" + sheet)) << sheet << '.' << key;
  }
  EXPECT_EQ(keys, 1812);
}

TEST_F(GameTest, AnotherLanguageIsAFolderOfSheets) {
  Engine::TemporaryFolder folder;
  std::filesystem::create_directories(folder.path / "Localization/fr");
  std::ofstream(folder.path / "Localization/fr/button.csv")
      << "key,text\nbtn_ok,\"D'accord, \"\"mon ami\"\"\n!\"\nbtn_no,Non";
  Engine::Assets::Open(folder.path);

  Localization texts;
  int changes = 0;
  texts.CultureInfoChanged.Add([&] { changes++; });
  EXPECT_EQ(texts.Get("button", "btn_ok"), "#button-btn_ok");
  texts.SetLocalCultureInfo("fr");
  texts.SetLocalCultureInfo("fr");
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(texts.Get("button", "btn_ok"), "D'accord, \"mon ami\"\n!");
  EXPECT_EQ(texts.Get("button", "btn_no"), "Non");
  EXPECT_EQ(texts.Get("popup", "btn_no"), "#popup-btn_no");
  EXPECT_THROW(texts.Get("", "btn_no"), std::invalid_argument);
  Engine::Assets::Open({});

  EXPECT_EQ(Locale::GetCultureInfoByLanguage(6), Locale::GetCultureInfoByLanguage(40));
  EXPECT_EQ(Locale::GetCultureInfoByLanguage(42), "en");
  EXPECT_EQ(Locale::GetCultureInfoByLanguage(Locale::Vietnamese), "vi");
}

TEST_F(GameTest, AMouseClicksAndAFingerTaps) {
  Engine::TemporaryFolder folder;
  std::filesystem::create_directories(folder.path / "Localization/fr");
  std::ofstream(folder.path / "Localization/fr/common.csv") << "key,text\nclick_words,Touche=Clique touche=clique";
  std::ofstream(folder.path / "Localization/fr/tips.csv") << "key,text\nroad,\"Touche-la, puis touche les touches\"";
  std::filesystem::create_directories(folder.path / "Localization/ja");
  std::ofstream(folder.path / "Localization/ja/common.csv") << "key,text\nclick_words,タップ=クリック";
  std::ofstream(folder.path / "Localization/ja/tips.csv") << "key,text\nroad,道をタップしてね";
  Engine::Assets::Open(folder.path);
  Localization texts("fr");
  const auto press = [](bool isFinger) {
    const Engine::InputEvent down{.kind = Engine::InputEvent::Kind::PointerDown, .isFinger = isFinger};
    Engine::Input::Feed({&down, 1});
  };
  press(true);
  EXPECT_EQ(texts.Get("tips", "road"), "Touche-la, puis touche les touches");
  press(false);
  EXPECT_EQ(texts.Get("tips", "road"), "Clique-la, puis clique les touches");
  EXPECT_EQ(Localization("ja").Get("tips", "road"), "道をクリックしてね");
  Engine::Assets::Open({});
}

TEST(Tongue, EachNumberHasItsForm) {
  struct Case {
    const char *culture, *text;
    std::vector<const char*> shown;  // for 0, 1, 2, 5, 12, 21, 22, 1000000
  };
  for (const auto& [culture, text, shown] : std::initializer_list<Case>{
           {"en", "{0:day|days}", {"days", "day", "days", "days", "days", "days", "days", "days"}},
           {"fr", "{0:jour|jours}", {"jour", "jour", "jours", "jours", "jours", "jours", "jours", "jours"}},
           {"pl",
            "{0:punkt|punkty|punktów}",
            {"punktów", "punkt", "punkty", "punktów", "punktów", "punktów", "punkty", "punktów"}},
           {"uk", "{0:день|дні|днів}", {"днів", "день", "дні", "днів", "днів", "день", "дні", "днів"}},
           {"ja", "{0:日}", {"日", "日", "日", "日", "日", "日", "日", "日"}}}) {
    Tongue::Choose(culture);
    for (std::size_t i = 0; const int number : {0, 1, 2, 5, 12, 21, 22, 1000000}) {
      EXPECT_EQ(Phrase(text, number), shown[i]) << culture << " " << number;
      EXPECT_EQ(Phrase(text, Phrase("<b>{0:n0}</b>", number)), shown[i++]) << culture << " written " << number;
    }
  }
  Tongue::Choose("pl");
  EXPECT_EQ(Phrase("{0} {0:sekunda|sekundy|sekund}, {1:n0} {2:n0}", 1.5, 1234, -12345),
            "1,5 sekundy, 1234 -12\u00a0345");
  EXPECT_EQ(Phrase("{0:pokój|pokoje|pokoi}", "<color=#111111>2</color>/<color=#222222>5</color>"), "pokoi");
  EXPECT_EQ(Format("{0} {1:n0}", 1.5, 1234), "1.5 1,234");  // for machines
  Tongue::Choose("fr");
  EXPECT_EQ(Phrase("+{0}%, 5%", 7), "+7\u00a0%, 5%");
  Tongue::Choose("en");
}

TEST_F(GameTest, OnlyCompleteLanguagesAreOffered) {
  Engine::TemporaryFolder folder;
  const auto write = [&](const char* culture, const char* texts) {
    std::filesystem::create_directories(folder.path / "Localization" / culture);
    std::ofstream(folder.path / "Localization" / culture / "popup.csv") << "key,text\n" << texts;
  };
  Engine::Assets::Open(folder.path);
  write("en", "left,{0} {0:day|days} left of {1}\nhere,Here");
  const std::pair<const char*, const char*> cases[] = {
      {"left,Z {1} zostało {0} {0:dzień|dni|dni}\nhere,Tu", ""},
      {"left,Z {1} zostało {0} {0:dzień|dni|dni}", "pl/popup.csv: here is missing"},
      {"left,Z {1} zostało {0} {0:dzień|dni}\nhere,Tu", "pl/popup.csv: left needs 3 forms"},
      {"left,Zostało {0} {0:dzień|dni|dni}\nhere,Tu", "pl/popup.csv: left has other places"},
      {"left,Z {1} zostało {0} {2:dzień|dni|dni}\nhere,Tu", "pl/popup.csv: left has other places"},
      {"left,Z {1} zostało {0} dni}\nhere,Tu", "pl/popup.csv: left has a brace"}};
  for (const auto& [texts, fault] : cases) {
    write("pl", texts);
    const auto faults = Translations().FaultsOf("pl");
    EXPECT_EQ(faults.size(), *fault ? 1u : 0u);
    EXPECT_TRUE(faults.empty() || faults[0].starts_with(fault)) << faults[0];
    EXPECT_EQ(Translations().IsComplete("pl"), !*fault);
  }
  EXPECT_FALSE(Translations().IsComplete("uk"));

  // Who has such a language all the same reads the rest of it, and whatever is wrong in English.
  write("pl", "left,Zostało {0} {0:dzień|dni|dni}\nhere,Tu");
  EXPECT_EQ(Localization("pl").Get("popup", "here"), "Tu");
  EXPECT_EQ(Localization("pl").Get("popup", "left"), "{0} {0:day|days} left of {1}");
  Engine::Assets::Open({});
}

TEST(Content, AllTextsAreSound) {
  ContentCheck check;
  Corvel::Localization::CheckTexts(check);
  for (const std::string& fault : check.Faults()) ADD_FAILURE() << fault;
}

}  // namespace
}  // namespace Drevan
