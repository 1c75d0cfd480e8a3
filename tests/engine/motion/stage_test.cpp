/*
 * Checks what the stage draws in the world and in which order, and that things below a canvas are
 * drawn by the canvas instead. Parts that say their name when drawn turn the drawing order into a
 * string, and real skeletons and effects are judged by their rank or by the number of draw
 * commands. Drawn() does one pass over the world and leaves that number in commands.
 */
#include "engine/motion/stage.h"

#include "engine/draw/graphics.h"
#include "engine/effects/effect.h"
#include "engine/effects/recipes.h"
#include "engine/motion/skeleton.h"
#include "engine/motion/skeletons.h"
#include "engine/widgets/widget.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

class DrawnWorldTest : public WorldTest {
 protected:
  // Says its name when it is drawn.
  class Marked final : public StagePart {
   public:
    void DrawOnCanvas(DrawList&, const Affine&, const Look&) override {}

   private:
    void DrawInWorld(DrawList&, const Affine&, int) override { Say(Object().GetName()); }
  };

  static Marked& Mark(const char* name, Vec3 at, const char* layer = "", int order = 0) {
    Marked& part = Put(name, at).Add<Marked>();
    part.drawLayer = layer, part.drawOrder = order;
    return part;
  }
  static SceneObject& Put(const char* name, Vec3 at, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::Make(name, parent);
    object.SetPosition(at);
    return object;
  }
  // Each call fills a fresh list, so commands counts this pass alone, and Said() returns the names
  // in drawing order.
  std::string Drawn() {
    DrawList list(graphics.pictures);
    Stage::Draw(list, {});
    commands = list.Commands().size();
    return Said();
  }
  // The layers are static and outlast the fixture, so a test that changes them would otherwise
  // alter the order in the next one.
  void TearDown() override { Stage::SetLayers({{"", true}}); }

  Graphics graphics{"assets"};
  std::size_t commands = 0;
};

TEST_F(DrawnWorldTest, LayersThenDepthThenHeightThenOrder) {
  // Parts without a layer name are sorted among those of "unit", the flagged layer. There place
  // comes before drawOrder: z 9 is drawn before z 5, then y 2 before y -2, and "badge" follows
  // "high" only because their places are equal. In "top", without the flag, "spot" with order 1
  // precedes "hint" with order 2 although "hint" lies deeper.
  Stage::SetLayers({{"map"}, {"unit", true}, {"top"}});
  Mark("near", {0, 0, 1});
  Mark("far", {0, 0, 9});
  Mark("low", {0, -2, 5});
  Mark("high", {0, 2, 5});
  Mark("badge", {0, 2, 5}, "unit", 1);
  Mark("hint", {0, 0, 9}, "top", 2);
  Mark("spot", {0, 0, 1}, "top", 1);
  Mark("ground", {0, 0, 0}, "map");
  EXPECT_EQ(Drawn(), "ground far high badge low near spot hint");
}

TEST_F(DrawnWorldTest, OneThatThrowsOrIsSwitchedOffLeavesTheOthers) {
  class Broken final : public StagePart {
    void DrawOnCanvas(DrawList&, const Affine&, const Look&) override {}
    void DrawInWorld(DrawList&, const Affine&, int) override { throw std::runtime_error("torn"); }
  };
  Marked& first = Mark("first", {0, 3});
  // It stands between the other two in drawing order, so "last" is reached only if the exception
  // is caught for this part alone.
  Put("broken", {0, 2}).Add<Broken>();
  Mark("last", {0, 1});
  EXPECT_EQ(Drawn(), "first last");
  first.Object().SetActive(false);
  EXPECT_EQ(Drawn(), "last");
}

TEST_F(DrawnWorldTest, ArchersStandInTheirTower) {
  SceneObject& tower = Put("tower_2001", {0, 0});
  tower.Add<Skeleton>();
  // The place comes from the tower's own figure, so the archer is put exactly on a stand that the
  // tower offers.
  const Vec2 stand = SkeletonView::FigureOf(*tower.Get<Skeleton>())->stands.at(0) * (0.86f / 93.75f);
  Skeleton& archer = Put("soldier_2001", stand, &tower).Add<Skeleton>();
  Skeleton& walker = Put("soldier_2004", {0, -1}, &tower).Add<Skeleton>();
  Skeleton& behind = Put("3001", {0, 0.5f}).Add<Skeleton>();

  // Both are copies of the tower's rank that differ in inBuilding alone. The archer must fall
  // between them, while the walker, also a child of the tower but not on a stand, ranks after the
  // front.
  DrawRank back = tower.Get<Skeleton>()->Rank(), front = back;
  back.inBuilding = -1, front.inBuilding = 1;
  EXPECT_LT(behind.Rank(), back);
  EXPECT_LT(back, archer.Rank());
  EXPECT_LT(archer.Rank(), front);
  EXPECT_LT(front, walker.Rank());
}

TEST_F(DrawnWorldTest, OnACanvasTheyAreDrawnWithItsWidgets) {
  SceneObject& canvas = Put("canvas", {});
  canvas.Add<Canvas>();
  canvas.Add<Widget>();
  Put("victory_stars", {}, &canvas).Add<Skeleton>();
  Put("Battle/star_award", {}, &canvas).Add<Effect>();
  Frames(10);
  Drawn();
  EXPECT_EQ(commands, 0);
  DrawList list(graphics.pictures);
  Canvas::DrawAll(list);
  EXPECT_GT(list.Commands().size(), 5);
}

TEST_F(DrawnWorldTest, AnEffectIsDrawnAroundTheUnitThatItSitsOn) {
  SceneObject& unit = Put("3001", {0, 0});
  unit.Add<Skeleton>();
  // The unit is drawn alone first, to have a count that the effect must exceed.
  Drawn();
  const std::size_t alone = commands;
  Put("Status/fx_status_burn", {0, 0}, &unit).Add<Effect>();
  Frames(30);
  Drawn();
  EXPECT_GT(commands, alone + 2);
}

}  // namespace
}  // namespace Engine
