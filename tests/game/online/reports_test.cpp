#include "game/online/attribution.h"
#include "game/profile/setting_data.h"
#include "tests/game/online/online_test.h"

namespace Drevan {

class ReportsTest : public OnlineTest {
 protected:
  void SetUp() override {
    OnlineTest::SetUp();
    auto& analytics = dynamic_cast<Engine::DesktopAnalytics&>(*platform.analytics);
    analytics.onEvent = [this](std::string_view event, auto parameters) {
      std::string line(event);
      for (const auto& each : parameters) {
        line += " " + std::string(each.name) + "=";
        std::visit(
            [&](auto value) {
              if constexpr (std::is_arithmetic_v<decltype(value)>) {
                line += std::to_string(std::int64_t(value));
              } else {
                line += value;
              }
            },
            each.value);
      }
      heard.push_back(line);
    };
    analytics.onProperty = [this](std::string_view name, std::string_view value) {
      heard.push_back(std::string(name) + ":" + std::string(value));
    };
  }
  std::vector<std::string> Take() { return std::exchange(heard, {}); }
  void Start(bool isDebug) {
    logic.Init(isDebug);
    Wait(5);
    Take();
  }
  using Lines = std::vector<std::string>;

  FirebaseLogic& logic = FirebaseLogic::Instance();
  std::vector<std::string> heard;
};

TEST_F(ReportsTest, SayWhatHappenedInTheirOwnWords) {
  logic.TapToStart();       // not ready yet
  logic.SetCallWave(0, 3);  // this one doesn't wait
  EXPECT_EQ(Take(), Lines{"early_wave stage=0 wave=3"});
  Start(false);
  logic.LogResource("money", "gem", "0", "gem", -5, 10, "Shop", "X", false);
  logic.LogResource("money", "gem", "0", "gem", 0, 10, "shop", "", false);
  logic.LogResource("money", "gem", "0", "gem", 0, 10, "shop", "", true);
  logic.LogGoldInGame(7, "", 0, 0, 1);
  logic.LogGoldInGame(-7, "buy_tower", 2001, 0, 1);
  logic.SetCurrency(0, 5);
  logic.SetCurrency(3, 5);
  logic.DefenseModeStart("b", "p", {1001});
  const std::string item = " item_category=money item_brand=gem item_id=0 item_name=gem ";
  EXPECT_EQ(Take(), (Lines{"resource_update type=spend" + item + "value=5 remaining=10 source=shop source_id=x",
                           "resource_update type=buy" + item + "value=0 remaining=10 source=shop source_id=",
                           "gold_ingame type=spend value=7 source=buy_tower source_id=2001 stage_id=0 wave_number=1",
                           "remaining_stamina:5",
                           "defend_mode_start battle_id=b defensive_point_id=p hero_id_1=1001 hero_id_2=0 hero_id_3=0 "
                           "hero_id_4=0 hero_id_5=0"}));
  logic.SetMaxCampaign(100);
  logic.SetMaxCampaign(100);
  EXPECT_EQ(Take(), Lines{"max_normal_stage:100"});
  EXPECT_EQ(User().settingData->maxCampaignId, 100);
}

TEST_F(ReportsTest, TheMakersHaveWaysOfTheirOwn) {
  OwnServer::Get().isOn = false;  // its numbers would go before theirs
  dynamic_cast<Engine::DesktopDevice&>(*platform.device).pushToken = "lantern";
  Start(false);
  EXPECT_EQ(logic.PushToken(), "lantern");
  logic.LogEvent("look", "home", "moon");
  EXPECT_EQ(Take(), Lines{"look category=home name=moon"});
  FirebaseLogic::FakeCampaignLevelDesign(4);
  EXPECT_EQ(logic.GetCampaignLevelDesignDataId(), 4);
}

TEST_F(ReportsTest, NothingLeavesADebugBuild) {
  logic.Init(true);
  logic.SetCallWave(0, 3);
  Wait(5);
  logic.TapToStart();
  logic.SetRemainingGem("5");
  EXPECT_EQ(Take(), Lines{});
}

TEST_F(ReportsTest, MilestonesCarryThePlayer) {
  std::vector<std::string> milestones;
  dynamic_cast<Engine::DesktopAttribution&>(*platform.attribution).onEvent = [&](std::string_view event,
                                                                                 const auto& values) {
    milestones.push_back(std::string(event) + "/" + std::to_string(values.count("player_id")));
  };
  auto& attribution = AppsflyerUtils::Instance();
  attribution.SetFirstOpen();
  logic.CompleteStageEvent(1400);
  logic.CompleteStageEvent(1500);
  logic.LoseCampaignEvent(3);
  attribution.OnlineTimeEvent(1500);
  EXPECT_EQ(milestones, (Lines{"af_first_open/0", "af_complete_stage_15/1", "af_lose_campaign_3_times/1",
                               "af_complete_first_25_minutes/1"}));
}

}  // namespace Drevan
