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
    Port<BattleField>::Fill(*this);
    SceneObject& object = SceneObject::Make("main_camera");
    object.SetLocalPosition({0, 0, -10});
    camera = &object.Add<CameraController>();
    camera->OnTap.Add([this](bool, Vec2) { taps++; });
  }
  ~CameraTest() override { Glass::Set({1280, 720}); }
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

TEST_F(CameraTest, ShowsAWholeMapIfItsPeopleStayLargeEnough) {
  struct Case {
    Vec2 glass, map, seen;
    float reach;  // how far it can be dragged up
  };
  const Case cases[] = {
      {{1280, 720}, {20.48f, 11.52f}, {20.48f, 11.52f}, 0},
      {{2340, 1080}, {20.48f, 11.52f}, {24.96f, 11.52f}, 0},
      {{1024, 768}, {20.48f, 11.52f}, {20.48f, 15.36f}, 0},
      {{1280, 720}, {25, 14}, {25, 14.06f}, 0},
      {{2340, 1080}, {25, 14}, {27.31f, 12.6f}, 0.7f},
      {{700, 800}, {20.48f, 11.52f}, {14.45f, 16.52f}, 0},  // so tall that the land would end
  };
  for (const auto& [glass, map, seen, reach] : cases) {
    camera->Setup({-map.x / 2, 1 - map.y / 2, map.x, map.y});
    Glass::Set(glass);  // also when the window is resized
    Idle(1);
    EXPECT_NEAR(camera->MyCamera().View().w, seen.x, 0.02f) << glass.x;
    EXPECT_NEAR(camera->MyCamera().View().h, seen.y, 0.02f) << glass.x;
    EXPECT_NEAR(Middle().y, 1, 0.01f) << glass.x;
    Drag(glass / 2, glass / 2 + Vec2{0, 300});
    EXPECT_NEAR(Middle().y, 1 + reach, 0.01f) << glass.x;
  }
  EXPECT_EQ(taps, 0);
}

TEST_F(CameraTest, ATapNearTheEdgeBringsTheSpotIntoView) {
  camera->Setup({-20, -10, 40, 20});
  const Vec2 place{camera->MyCamera().View().x + 1, 0};
  TowerPointController& spot = Spot(place);
  Tap(Pixel(place));
  EXPECT_NEAR(Middle().x, -(2.3f - 1) * 1.8f + 0.3f, 0.01f);
  EXPECT_EQ(presses, 0);
  Idle(3);
  EXPECT_EQ(std::pair(taps, presses), std::pair(1, 1));

  spot.SetStunPowerPoint(1);
  spot.SetStunPowerPoint(9);  // changes nothing
  Tap(Pixel(place));
  Idle(3);
  EXPECT_EQ(presses, 1);
  Idle(60);
  Tap(Pixel(place));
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
