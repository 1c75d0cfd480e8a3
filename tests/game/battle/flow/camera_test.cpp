#include "game/battle/flow/camera_controller.h"

#include "engine/contacts/collider.h"
#include "engine/paths/walkable_ground.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/units/battle_field.h"
#include "tests/game/core/game_world.h"

namespace Drevan {

using namespace Engine;

class CameraTest : public GameStageTest, protected BattleField {
 protected:
  CameraTest() {
    Port<BattleField>::Fill(this);
    SceneObject& object = SceneObject::Make("main_camera");
    object.SetLocalPosition({0, 0, -10});
    camera = &object.Add<CameraController>();
    camera->OnTap.Add([this](bool, Vec2) { taps++; });
  }
  ~CameraTest() override {
    Port<BattleField>::Fill(nullptr);
    Glass::Set({1280, 720});
  }
  const WalkableGround* Ground() override { return &ground; }

  TowerPointController& Spot(Vec2 at) {
    SceneObject& object = SceneObject::Make("tower_point");
    object.SetLocalPosition({at, 0});
    object.Add<CircleCollider>().radius = 0.5f;
    auto& spot = object.Add<TowerPointController>();
    spot.PressingTowerPoint.Add([this](TowerPointController&) { presses++; });
    return spot;
  }
  void Idle(int frames) {
    while (frames-- > 0) Play({});
  }
  Vec2 Middle() const { return camera->Position().Flat(); }
  Vec2 Pixel(Vec2 place) const { return camera->MyCamera().ToScreen(place); }

  WalkableGround ground{{{{-5, -5}, {5, -5}, {5, 5}, {-5, 5}}}};
  CameraController* camera;
  int taps = 0, presses = 0;
};

TEST_F(CameraTest, ShowsTheSameWidthOnEveryScreen) {
  const Rect border{-10.24f, -5.76f, 20.48f, 11.52f};
  camera->Setup(border);
  for (Vec2 glass : {Vec2{1280, 720}, Vec2{2340, 1080}, Vec2{1024, 768}}) {  // also when the window is resized
    Glass::Set(glass);
    Idle(1);
    EXPECT_NEAR(camera->MyCamera().View().w, 20.48f, 0.01f) << glass.x;
    camera->Object().SetPosition({0, 0, -10});
    Drag(glass / 2, glass / 2 + Vec2{150, 300});
    const float reach = std::max(5.76f - camera->MyCamera().size, 0.f);  // nothing to drag where all is seen
    EXPECT_NEAR(Middle().x, 0, 0.01f) << glass.x;
    EXPECT_NEAR(Middle().y, reach, 0.01f) << glass.x;
  }
  Glass::Set({700, 800});  // so tall that the land would end
  Idle(1);
  EXPECT_NEAR(camera->MyCamera().View().h, border.h + 5, 0.01f);
  EXPECT_EQ(taps, 0);
}

TEST_F(CameraTest, ATapNearTheEdgeBringsTheSpotIntoView) {
  camera->Setup({-20, -10, 40, 20});
  TowerPointController& spot = Spot({-9.24f, 0});  // one unit from the left edge
  Tap(Pixel({-9.24f, 0}));
  EXPECT_NEAR(Middle().x, -(2.3f - 1) * 1.8f + 0.3f, 0.01f);
  EXPECT_EQ(presses, 0);
  Idle(3);
  EXPECT_EQ(std::pair(taps, presses), std::pair(1, 1));

  spot.SetStunPowerPoint(1);
  spot.SetStunPowerPoint(9);  // changes nothing
  Tap(Pixel({-9.24f, 0}));
  Idle(3);
  EXPECT_EQ(presses, 1);
  Idle(60);
  Tap(Pixel({-9.24f, 0}));
  Idle(3);
  EXPECT_EQ(presses, 2);
}

TEST_F(CameraTest, ALongPressOrOneOnAWidgetIsNoTap) {
  camera->Setup({-20, -10, 40, 20});
  Spot({0, 0});
  const Vec2 at = Pixel({0, 0});
  Play({{.kind = InputEvent::Kind::PointerDown, .at = at}});
  Idle(60);
  Play({{.kind = InputEvent::Kind::PointerUp, .at = at}});
  camera->DisableCanActiveUI();
  Tap(at);
  Idle(3);
  EXPECT_EQ(std::pair(taps, presses), std::pair(0, 0));
}

TEST_F(CameraTest, AnOrderStopsAtTheLastPlaceThatCanBeReached) {
  EXPECT_EQ(camera->HandleCheckNearestPosition({0, 0}, {9, 0}), (Vec2{0, 0}));
  const Vec2 edge = camera->HandleCheckNearestPosition({9, 0}, {0, 0});
  EXPECT_NEAR(edge.x, 4.95f, 0.01f);
  EXPECT_EQ(camera->HandleCheckNearestPosition({9, 0}, {8, 0}), (Vec2{8, 0}));  // none on the way
}

}  // namespace Drevan
