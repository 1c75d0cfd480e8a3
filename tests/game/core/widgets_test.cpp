#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/effects/effect.h"
#include "engine/events/events.h"
#include "engine/sound/names.h"
#include "engine/sound/sound.h"
#include "game/core/assets/frame_effects.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/events/game_play_event.h"
#include "game/core/time/device_clock.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/common.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

using Engine::Events;
using Engine::SceneObject;

class WidgetsOfTheGame : public GameStageTest {
 public:
  using GameStageTest::Say;
};

struct Pages : Engine::Component, IUpdateTabBarChanged {
  void OnTabBarChanged(int indexActive) override { WidgetsOfTheGame::Say("page" + std::to_string(indexActive)); }
};

struct Drawer : SubWindow {
  void Open(int) override {}
  void Close(int tabIndex) override { WidgetsOfTheGame::Say("close" + std::to_string(tabIndex)); }
};

TEST_F(WidgetsOfTheGame, ATabBarTellsItsScreen) {
  SceneObject& object = SceneObject::Make("bar", &canvas->Object());
  auto& pages = object.Add<Pages>();
  for (int i = 0; i < 3; i++) {
    SceneObject& child = SceneObject::Make("tab", &object);
    child.SetActive(false);
    auto& tab = child.Add<TabButton>();
    tab.index = i;
    tab.button = SceneObject::Make("button", &child).Add<Engine::Button>();
    tab.focus = SceneObject::Make("focus", &child).Add<Engine::Image>();
    child.SetActive(true);
  }
  auto& bar = object.Add<TabsManager>();
  bar.listTabDisable = {2};
  bar.subWindows = {SceneObject::Make("drawer").Add<Drawer>()};
  bar.InitTabManager(&pages, 0);
  EXPECT_EQ(Said(), "page0");
  bar.Tabs()[1]->button->Click();
  EXPECT_EQ(Said(), "close1 page1");
  bar.Tabs()[1]->button->Click();
  EXPECT_EQ(Said(), "");
  Events::Listen(GamePlayEvent::ShortNoti, &bar, [] { Say(Events::Get<std::string>(GamePlayEvent::ShortNoti)); });
  bar.Tabs()[2]->button->Click();
  EXPECT_EQ(Said(), "close2 " + L::common::coming_soon());
  EXPECT_EQ(bar.ActiveIndex(), 1);
  EXPECT_TRUE(bar.Tabs()[1]->focus->Object().IsSwitchedOn());
  EXPECT_FALSE(bar.Tabs()[2]->focus->Object().IsSwitchedOn());
}

TEST_F(WidgetsOfTheGame, ACountdownEndsWithItsLastSecond) {
  SceneObject& object = SceneObject::Make("time", &canvas->Object());
  auto& time = object.Add<TimeRemainUi>();
  time.timeLb = object.Add<Engine::Label>();
  using Type = TimeRemainUi::TimeRemainFormatType;
  time.SetTimeRemain(100, Type::Hhmmss, [] { Say("never"); });
  time.SetFormatContent("in {0}");
  time.SetTimeRemain(2, Type::Hhmmss, [&] { Say(time.timeLb->Text()); });
  EXPECT_EQ(time.timeLb->Text(), "in 00:00:02");
  Engine::Time::SetScale(0);
  Frames(11, 0.1f);
  EXPECT_EQ(time.timeLb->Text(), "in 00:00:01");
  Frames(11, 0.1f);
  EXPECT_EQ(Said(), "in 00:00:00");
  time.SetTimeRemain(1, Type::Hhmmss, [] { Say("never"); });
  object.SetActive(false);
  Frames(20, 0.1f);
  EXPECT_EQ(Said(), "");
  object.SetActive(true);
  time.SetTimeRemain(5, Type::Hhmmss, [&] { Say(time.timeLb->Text()); });
  DeviceClock::Move(std::chrono::hours(12));  // the machine slept
  Frames(11, 0.1f);
  EXPECT_EQ(Said(), "in 00:00:00");
  Engine::Time::SetScale(1);
}

TEST_F(WidgetsOfTheGame, ABadgeFollowsItsEvents) {
  SceneObject& object = SceneObject::Make("badge", &canvas->Object());
  object.SetActive(false);
  auto& badge = object.Add<NoticeItem>();
  badge.icon = SceneObject::Make("icon", &object).Add<Engine::Image>();
  badge.type = BadgeType::Quest;
  object.SetActive(true);
  Events::Emit("Enable_Quest");
  EXPECT_TRUE(badge.Status);
  Events::Emit("Disable_Shop");
  EXPECT_TRUE(badge.Status);
  Events::Emit("Disable_Quest");
  EXPECT_FALSE(badge.icon->Object().IsSwitchedOn());
}

TEST_F(WidgetsOfTheGame, EffectsComeWithTheFramesOfAnAnimation) {
  ResourceUtils::InstallSources();
  SceneObject& unit = SceneObject::Make("1001");
  unit.SetActive(false);
  auto& skeleton = unit.Add<Engine::Skeleton>();
  auto& player = unit.Add<PlayEffectByFrame>();
  player.totalAnim = {{"die",
                       {{.startFrame = 3, .effectType = "Effects", .effectName = "fx_common_touch"},
                        {.startFrame = 3, .effectType = "Effects", .effectName = "x", .skinName = "no such"}}}};
  unit.SetActive(true);
  auto playing = [] {
    int count = 0;
    for (Engine::Effect* effect : Engine::Scenes::FindAll<Engine::Effect>())
      count += effect->effect == "Effects/fx_common_touch";
    return count;
  };
  skeleton.Set(0, "die", false);
  Frames(4);
  EXPECT_EQ(playing(), 0);
  Frames(4);
  EXPECT_EQ(playing(), 1);
  skeleton.Set(0, "idle", true);
  Frames(10);
  EXPECT_EQ(playing(), 1);
  EXPECT_GT(SpineUtils::GetAnimationTime(skeleton, "die"), 0);
  EXPECT_THROW(SpineUtils::GetAnimationTime(skeleton, "fly away"), std::out_of_range);
}

TEST_F(WidgetsOfTheGame, PathsLeadToThingsThatExist) {
  for (int money = 0; money <= 23; money++) EXPECT_TRUE(ResourceUtils::GetIconMoney(money)) << money;
  EXPECT_EQ(ResourceUtils::GetBorderMoney(13), ResourceUtils::GetSpriteAtlas("border_item", "border_2_rect"));
  EXPECT_EQ(ResourceUtils::GetBgrMoney(0), ResourceUtils::GetSpriteAtlas("border_item", "bgr_rarity_3"));
  EXPECT_TRUE(ResourceUtils::GetHeroIcon(1001));
  EXPECT_TRUE(ResourceUtils::GetSpriteAvatar(0));
  EXPECT_TRUE(ResourceUtils::GetRankIconSmallTournament(7));

  Engine::Sound::Open((Engine::Assets::Folder() / "Sounds").string(), false);
  for (const char* name : SoundConstant::wholeNames) EXPECT_TRUE(Engine::Sound::Exists(name)) << name;
  for (int map : {0, 4, 5, 10, 15, 19}) {
    EXPECT_TRUE(
        Engine::Sound::Exists(ResourceSoundManager::GetAudioMusic(ResourceSoundManager::GetMusicMapByLvl(map * 100))));
    EXPECT_TRUE(Engine::Sound::Exists(ResourceSoundManager::GetAmbienceMusicNameByLevel(map * 100)));
  }
  Engine::Sound::Close();
}

TEST(Ambience, IsTheSameAllOverARegion) {
  Engine::Sound::Open("assets/Sounds", false);
  const Engine::Sound::Names names("assets/Sounds/names.json");
  std::map<std::string, std::string_view> heard;
  for (int stage = 0; stage < 40; stage++) {
    const std::string map = Format("{0}_{1}", stage / 20, stage % 20);
    const std::string region = Engine::Json::Read("assets/Maps/" + map + ".json")["region"].Text();
    const char* name = ResourceSoundManager::GetAmbienceMusicNameByLevel(stage / 20 * 10000 + stage % 20 * 100);
    const std::string_view recipe = names.Recipe(Engine::Sound::At(region, name));
    EXPECT_EQ(heard.try_emplace(region, recipe).first->second, recipe) << map;
  }
  Engine::Sound::Close();
}

TEST(Utilities, FiguresThatFollowFromAnId) {
  using namespace Ultilities;
  struct Case {
    std::string made, expected;
  };
  for (const auto& [made, expected] : std::initializer_list<Case>{{FormatCurrence(1050000000), "1.05B"},
                                                                  {FormatCurrence(2999999), "2.99M"},
                                                                  {FormatCurrence(999999), "999999"},
                                                                  {BigNumberDisplay{999}.ConvertToString(), "999"},
                                                                  {BigNumberDisplay{1999}.ConvertToString(), "1K"},
                                                                  {BigNumberDisplay{1000000}.ConvertToString(), "1M"},
                                                                  {BigNumberDisplay{-5000}.ConvertToString(), "-5000"},
                                                                  {GetNameSpell(40052), GetNameSpell(4005)}})
    EXPECT_EQ(made, expected);
  for (auto [rank, medal] : {std::pair(0, -1), {1, 7}, {6, 6}, {7, 5}, {26, 5}, {27, 4}, {176, 3}, {177, -1}})
    EXPECT_EQ(GetRankTournamentId(rank), medal) << rank;
  EXPECT_EQ(GetColorRarity(-1), (Engine::Colour{0, 0, 0, 0}));
  EXPECT_FALSE(GetHeroSkillName(1001, 0).starts_with('#'));
  EXPECT_FALSE(GetHeroDescSkill(1001, 0).starts_with('#'));
}

}  // namespace
}  // namespace Drevan
