#include "engine/base/log.h"
#include "engine/widgets/text_field.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_data.h"
#include "game/core/ui/screen_ids.h"
#include "tests/game/battle/hud/hud_test.h"

namespace Drevan {
namespace {

class Testers : public HudTest {
 protected:
  Testers() {
    InstallCompetitive();
    InstallTestTools();
    LaunchFlags::Current().isCheat = true;
  }
  static void Press(const char* screen, const char* button, std::map<std::string, std::string> fields) {
    Screens().OpenWindow(screen);
    Frames(40);
    Engine::SceneObject& panel = Screens().FindWindow(screen)->Object();
    for (auto* field : panel.GetAllInChildren<Engine::TextField>(Engine::Search::All))
      if (const auto text = fields.find(field->Object().GetName()); text != fields.end()) field->SetValue(text->second);
    for (auto* one : panel.GetAllInChildren<Engine::Button>(Engine::Search::All))
      if (one->Object().GetName() == button) one->Click();
  }
};

TEST_F(Testers, HearWhatAWaveReallyPays) {
  StartBattle();
  CallWave::Instance()->Execute();
  GamePlayData& purse = GamePlayData::Instance();
  const int enemy = CallWave::Instance()->Entries(0).front().enemyId, before = purse.GetGoldReceiveKillEnemy(enemy);
  std::string heard;
  {
    const Engine::Log::Listener listener([&](auto, std::string_view line) { heard += line; });
    Press(ScreenIds::marketing_cheat, "testGoldDrop", {{"testGoldDropInput", "2"}});
  }
  const auto number = [&](const std::string& name) {
    const std::size_t at = heard.find(name);
    return at == heard.npos ? -1 : std::atoi(heard.c_str() + at + name.size());
  };
  EXPECT_GT(number("Total Gold: "), 0) << heard;
  EXPECT_EQ(number("Total Gold: ") + number("gold remaining: "), purse.GetGoldDropInWave(2));
  EXPECT_LT(number("gold remaining: "), purse.GetGoldDropInWave(2) / 2);
  EXPECT_EQ(purse.GetGoldReceiveKillEnemy(enemy), before) << "the wave on the road pays as it did";
}

TEST_F(Testers, PlayAnyStageAfterAnotherMode) {
  BattleEntry::gameMode = GameMode::DefenseMode;
  Press(ScreenIds::popup_cheat, "btnTestMap", {{"mapIdCampaign", "1"}});
  Frames(200);
  EXPECT_TRUE(Screens().IsWindowOpen(ScreenIds::game_play));
  EXPECT_EQ(Battle().MapId, 1);
}

}  // namespace
}  // namespace Drevan
