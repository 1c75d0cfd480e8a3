#include "game/battle/hud/hero_button.h"

#include "game/battle/flow/battle_setup.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/hud/battle_window.h"
#include "game/battle/hud/hero_info.h"
#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/range_rally.h"
#include "game/battle/hud/skill_button.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/towers/barracks_tower.h"
#include "game/battle/units/hero_slot.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/core/ui/screen_ids.h"
#include "tests/game/battle/hud/hud_test.h"

namespace Drevan {
namespace {

using namespace Engine;

class HeroButtons : public HudTest {
 protected:
  void SetUp() override {
    HudTest::SetUp();
    StartBattle({1001});
    button = Scenes::Find<HeroButton>();
    skill = Scenes::Find<SkillButton>();
    ASSERT_TRUE(button && skill && button->Hero());
  }
  static GamePlayUIManager& Menus() { return *GamePlayUIManager::Instance(); }
  HeroBase& Hero() const { return *button->Hero(); }
  HeroSlot& Slot() const { return *Hero().slot; }
  void TapMap(Vec2 place) {
    Tap(Battle().GetCameraController()->MyCamera().ToScreen(place));
    Play({});  // the finger is gone
    Frames(5);
  }
  static int Rings() { return int(Scenes::FindAll<SelectHeroUiController>().size()); }
  static bool ShowsInfo() { return Scenes::Find<HeroInfoController>() != nullptr; }
  void Kill(int frames = 200) const {
    DamageInfo hit;
    hit.value = 1e9f;
    hit.damageType = DamageType::True;
    Hero().GetHurt(hit);
    Frames(frames);
  }

  HeroButton* button = nullptr;
  SkillButton* skill = nullptr;
};

TEST_F(HeroButtons, ASelectedHeroGoesWhereTheMapIsTapped) {
  for (const bool byMap : {false, true}) {
    byMap ? TapMap(Hero().Place() + Vec2{0, 0.5f}) : TapOn("listButtonHero");
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::SelectHero);
    EXPECT_EQ(Rings(), 1);
    EXPECT_TRUE(ShowsInfo());
    const Vec2 goal = Hero().Place() + Vec2{1.5f, 0};
    TapMap(goal);
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
    EXPECT_EQ(Rings(), 0);
    EXPECT_FALSE(ShowsInfo());
    Frames(150);
    EXPECT_LT(Distance(Hero().Place(), goal), 0.2f);
  }
}

TEST_F(HeroButtons, WhoeverIsSentInTheMiddleOfHisSkillGoesAfterIt) {
  const Vec2 goal = Hero().Place() + Vec2{1.5f, 0};
  EXPECT_TRUE(Slot().UseSkill(Hero().Place() + Vec2{0, 0.3f}));
  Frames(10);
  EXPECT_FALSE(Hero().CanControl());
  TapOn("listButtonHero");
  TapMap(goal);
  Frames(250);
  EXPECT_LT(Distance(Hero().Place(), goal), 0.2f);
}

TEST_F(HeroButtons, SeveralGoTogetherButNotTheDead) {
  HeroBase& friendly = *BattleSetup::SpawnHero(1001, true);
  Frames(10);
  HeroButton& other = *Scenes::FindAll<HeroButton>().at(1);
  button->button->Click();
  other.button->Click();
  EXPECT_EQ(Rings(), 2);
  const Vec2 goal = Hero().Place() + Vec2{1.5f, 0};
  TapMap(goal);
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  EXPECT_EQ(Rings(), 0);
  Frames(200);
  EXPECT_LT(Distance(Hero().Place(), goal), 0.2f);
  EXPECT_NEAR(Distance(friendly.Place(), Hero().Place()), 1.3f, 0.1f);  // side by side, so that each can be tapped

  button->button->Click();
  Kill();
  other.button->Click();
  EXPECT_EQ(Rings(), 1);
  EXPECT_FALSE(button->focus->Object().IsSwitchedOn());
}

TEST_F(HeroButtons, HisFiguresDontCoverTheMap) {
  TapOn("listButtonHero");
  Widget& info = *Scenes::Find<HeroInfoController>()->Get<Widget>();
  const Rect place = info.OnScreen();
  EXPECT_TRUE(Input::Under({place.x + place.w / 2, place.y + place.h / 2}).empty());
}

TEST_F(HeroButtons, AnotherTapOnHisButtonLeavesHimAlone) {
  TapOn("listButtonHero");
  TapOn("listButtonHero");
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  EXPECT_EQ(Rings(), 0);
  EXPECT_TRUE(button->GetActive());
}

TEST_F(HeroButtons, ADeadHeroIsNoLongerSelectedAndCountsDown) {
  TapOn("listButtonHero");
  Kill(2);
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free) << "nobody sends him while he falls";
  TapOn("listButtonHero");
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  Frames(200);
  EXPECT_FALSE(button->GetActive());
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  EXPECT_FALSE(ShowsInfo());
  const int left = std::stoi(button->lbCooldownRevive->Text());
  EXPECT_EQ(left, int(std::ceil(Slot().ReviveTime() - Slot().ReviveCount())));
  TapOn("listButtonHero");
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  Frames(int(Slot().ReviveTime() / 0.02f));
  EXPECT_TRUE(button->GetActive());
  EXPECT_TRUE(Hero().IsAlive());
  EXPECT_FLOAT_EQ(button->health->Amount(), 1);
  EXPECT_TRUE(Slot().IsSkillReady());
}

TEST_F(HeroButtons, ASkillIsCastWhereTheMapIsTapped) {
  TapOn("listButtonHero");
  TapOn("listButtonSkill");  // takes over
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::ActiveSkill);
  EXPECT_EQ(Rings(), 0);
  const Vec2 goal = Hero().Place() + Vec2{1.5f, 0};
  TapMap(goal);
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  EXPECT_FALSE(Slot().IsSkillReady());
  Frames(100);
  EXPECT_LT(Distance(Hero().Place(), goal), 0.2f);
  EXPECT_TRUE(skill->imgCooldown->Object().IsActive());
  EXPECT_NEAR(skill->imgCooldown->Amount(), Slot().CooldownLeft() / Slot().CooldownTime(), 0.01f);
  Slot().ClearCoolDown();
  Frames(2);
  EXPECT_FALSE(skill->imgCooldown->Object().IsActive());
}

// However aiming ends, the map is free again.
TEST_F(HeroButtons, AimingEndsInEveryWay) {
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the same button", [&] { TapOn("listButtonSkill"); }},
      {"hushed", [&] { Slot().SetSilentSkill(true); }},
      {"the window lets go", [&] { Window<GamePlayWindowCommon>(ScreenIds::game_play).DeselectAllButtonSkills(); }},
      {"he falls", [&] { Kill(0); }}};
  for (const auto& [name, end] : ends) {
    SCOPED_TRACE(name);
    TapOn("listButtonSkill");
    ASSERT_EQ(Menus().MyUIState(), UI_STATE::ActiveSkill);
    end();
    Frames(2);
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
    EXPECT_EQ(Menus().CurrentUi(), nullptr);
    EXPECT_FALSE(skill->goFocus->IsActive());
    Slot().SetSilentSkill(false);
    Frames(2);
  }
}

// No mark says that he will.
TEST_F(HeroButtons, APlaceForASkillIsCrossedOutWhenHeCannotCastIt) {
  BattleSetup::SpawnHero(1006, true);
  Frames(10);
  for (SkillButton* one : Scenes::FindAll<SkillButton>()) {
    SCOPED_TRACE(one->GetIDHero());
    HeroBase& hero = *one->HeroTarget();
    one->button->Click();
    hero.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
    TapMap(hero.Place() + Vec2{1, 0});
    EXPECT_TRUE(Scenes::FindObject("cancel_x"));
    EXPECT_FALSE(Scenes::FindObject("move_effect"));
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
    EXPECT_TRUE(hero.slot->IsSkillReady());
    Frames(60);
    EXPECT_FALSE(Scenes::FindObject("cancel_x"));
  }
}

TEST_F(HeroButtons, SoldiersGatherWhereTheCircleIsTapped) {
  Building& tower = Building::SpawnTower(2004, Hero().Place());
  tower.InitTower(2004, Hero().Place());
  Frames(10);
  const Vec2 near = tower.Place() + Vec2{1, 0}, far = tower.Place() + Vec2{5, 0};
  for (const Vec2 tapped : {near, far}) {
    RangeRallyController::ShowRangeRally(tower);
    Frames(20);
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::Rally);
    TapMap(tapped);
    EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
    EXPECT_LE(Distance(tower.RallyPoint(), tower.Place()), circleRadius);
    EXPECT_GT(Distance(tower.RallyPoint(), tower.Place()), 0.9f);
    EXPECT_FALSE(RangeRallyController::Instance()->Object().IsActive());
  }
}

// Neither a click on something else nor one for a stunned tower sends them.
TEST_F(HeroButtons, SoldiersStayWhenTheCircleIsLeft) {
  Building& tower = Building::SpawnTower(2004, Hero().Place());
  tower.InitTower(2004, Hero().Place());
  Frames(10);
  RangeRallyController::ShowRangeRally(tower);
  Frames(20);
  TapOn("btnCallWave");
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Soft);  // it shows who comes
  EXPECT_EQ(tower.RallyPoint(), Hero().Place());
  RangeRallyController::ShowRangeRally(tower);
  Frames(20);
  tower.SetStunInSecond(1);
  Frames(2);
  EXPECT_EQ(Menus().MyUIState(), UI_STATE::Free);
  EXPECT_FALSE(RangeRallyController::Instance()->Object().IsActive());
}

}  // namespace
}  // namespace Drevan
