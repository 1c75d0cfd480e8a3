#include "game/battle/hud/touch_ui.h"
#include "engine/events/events.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/camera_controller.h"
#include "game/core/events/game_play_event.h"
#include "game/install.h"
#include "tests/game/battle/flow/battle_flow_test.h"

namespace Drevan {

using namespace Engine;

namespace {

class FakeUI final : public UIGameplay {
 public:
  void Open() override { isOpen = true; }
  void Close() override { isOpen = false; }
  UI_STATE GetUIType() const override { return type; }

  UI_STATE type = UI_STATE::Soft;
  bool isOpen = false;
};

}  // namespace

class TouchUITest : public FlowTest {
 protected:
  TouchUITest() {
    InstallBattleHud();
    Enter(10000);
    for (EventName event : {GamePlayEvent::OnTargetDone, GamePlayEvent::OnTargetFail, GamePlayEvent::OnRallyDone})
      Events::Listen(event, &Battle(), [this, event] { told.push_back(event); });
  }

  static GamePlayUIManager& Manager() { return *GamePlayUIManager::Instance(); }
  static FakeUI& Make(UI_STATE type) {
    auto& ui = SceneObject::Make("ui").Add<FakeUI>();
    ui.type = type;
    return ui;
  }
  // What the tap told.
  std::vector<Name> Tap(bool success) {
    told.clear();
    Battle().GetCameraController()->OnTap(success, {0, 0});
    return told;
  }
  std::vector<Name> told;
};

TEST_F(TouchUITest, ATapOnTheMapMeansWhatIsOpen) {
  const Name done = GamePlayEvent::OnTargetDone, fail = GamePlayEvent::OnTargetFail, rally = GamePlayEvent::OnRallyDone;
  struct Case {
    UI_STATE state;
    std::vector<Name> onGround, elsewhere;
    bool locks, staysOpen;
  };
  const Case cases[] = {
      {UI_STATE::Soft, {}, {}, false, false},
      {UI_STATE::SelectHero, {done}, {done}, true, false},
      {UI_STATE::Rally, {rally}, {rally}, true, false},
      {UI_STATE::ActiveSkill, {done}, {done}, true, true},
      {UI_STATE::ActiveSpell, {GamePlayEvent::OnSpellSelectTarget}, {}, true, true},
      {UI_STATE::ActiveSkillInRange, {done}, {fail}, true, true},
  };
  for (const Case& one : cases)
    for (bool success : {true, false}) {
      FakeUI& ui = Make(one.state);
      Manager().TryOpenUI(ui);
      EXPECT_TRUE(ui.isOpen) << int(one.state);
      EXPECT_EQ(Tap(success), success ? one.onGround : one.elsewhere) << int(one.state);
      EXPECT_EQ(Manager().IsLock(), one.locks) << int(one.state);
      EXPECT_EQ(Manager().MyUIState(), one.staysOpen ? one.state : UI_STATE::Free);
      FakeUI& next = Make(UI_STATE::Soft);
      Manager().TryOpenUI(next);
      EXPECT_EQ(next.isOpen, !one.locks) << "what was tapped opens nothing after an order";
      Seconds(0.2f);
      Manager().TryOpenUI(next);
      EXPECT_TRUE(next.isOpen && !ui.isOpen) << int(one.state);
      Manager().CloseCurrentUI(true);
    }
  EXPECT_TRUE(Tap(true).empty());
  EXPECT_FALSE(Manager().IsLock());
}

TEST_F(TouchUITest, AnotherUIKeepsItsStateWhenTheHeroesLeave) {
  FakeUI &first = Make(UI_STATE::SelectHero), &second = Make(UI_STATE::SelectHero);
  Manager().TryOpenMultiUI(first);
  Manager().TryOpenMultiUI(second);
  EXPECT_TRUE(first.isOpen && second.isOpen);
  Manager().CloseMultiUI(first);
  EXPECT_EQ(Manager().MyUIState(), UI_STATE::SelectHero);
  Events::Listen(GamePlayEvent::UIStateChanged, &second, [&] {
    if (Manager().MyUIState() != UI_STATE::SelectHero) Manager().CloseMultiUI(second);
  });
  FakeUI& skill = Make(UI_STATE::ActiveSkill);
  Manager().TryOpenUI(skill);
  EXPECT_FALSE(second.isOpen);
  EXPECT_EQ(Manager().MyUIState(), UI_STATE::ActiveSkill);
  EXPECT_EQ(Tap(true), std::vector<Name>{GamePlayEvent::OnTargetDone});
}

TEST_F(TouchUITest, WhatIsOpenClosesWithTheBattle) {
  FakeUI &ring = Make(UI_STATE::Soft), &gone = Make(UI_STATE::Soft);
  Manager().TryOpenUI(gone);
  gone.Object().Destroy();
  Frames(2, step);
  Manager().TryOpenUI(ring);
  EXPECT_TRUE(ring.isOpen);
  Battle().State = GamePlayState::End;
  Frames(1, step);
  EXPECT_FALSE(ring.isOpen);
}

}  // namespace Drevan
