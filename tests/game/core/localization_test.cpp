#include "game/core/text/localization.h"

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/files/folders.h"
#include "engine/widgets/input.h"
#include "game/core/assets/content_check.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/enemy.h"
#include "game/localization_catalogue/r.h"
#include "game/localization_catalogue/ui.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

TEST_F(GameTest, EachTextHasItsAccessor) {
  Localization::Current().SetLocalCultureInfo("en");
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
  Engine::Input::Reset();
  Engine::Assets::Open({});
}

TEST(Content, AllTextsAreSound) {
  ContentCheck check;
  Corvel::Localization::CheckTexts(check);
  for (const std::string& fault : check.Faults()) ADD_FAILURE() << fault;
}

}  // namespace
}  // namespace Drevan
