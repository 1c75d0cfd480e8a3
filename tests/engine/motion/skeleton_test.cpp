/*
 * Checks how a name finds a skeleton's asset and skin, and when its animations finish. The fixture
 * hooks the skeleton's completed signal so that the name of a finished animation is said; each
 * timing test starts animations, runs frames and compares what Said() hands back since it was last
 * asked.
 */
#include "engine/motion/skeleton.h"

#include "engine/motion/skeletons.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

TEST(Skeletons, ANameMayHoldASkin) {
  // The lookup splits the skin off the name: the short "1001_02" and the full "1001_skin_02" both
  // give asset "1001" with skin "1001_skin_02".
  const auto plain = Skeletons::Find("1001");
  for (const char* name : {"1001_02", "1001_skin_02"}) {
    EXPECT_EQ(Skeletons::Find(name).asset->name, "1001");
    EXPECT_EQ(Skeletons::Find(name).skin, "1001_skin_02");
  }
  EXPECT_EQ(plain.skin, Name());
  // Here the number sits in the middle, so the asset's name is what remains around it.
  EXPECT_EQ(Skeletons::Find("1007_03_active_clone").asset->name, "1007_active_clone");
  EXPECT_EQ(plain.asset->Find("attack_melee_1")->events[0].name, "cancel_anim");
  EXPECT_EQ(Skeletons::Find("nobody").asset, nullptr);
}

class SkeletonTest : public WorldTest {
 protected:
  static Skeleton& Make(const std::string& name, SceneObject* parent = nullptr) {
    SceneObject& unit = SceneObject::Make(name, parent);
    Skeleton& skeleton = unit.Add<Skeleton>();
    skeleton.completed.Add([](TrackEntry& entry) { Say(entry.name.Text()); });
    return skeleton;
  }
};

TEST_F(SkeletonTest, RunsOnGameTimeAndInWidgetsOnRealTime) {
  Skeleton& unit = Make("3001");
  SceneObject& canvas = SceneObject::Make("canvas");
  canvas.Add<Canvas>();
  Skeleton& widget = Make("window", &canvas);
  // With game time at a standstill, "hit" cannot end, while the widget below the canvas still
  // plays "open" to its end.
  Time::SetScale(0);
  unit.Set(0, "hit", false);
  widget.Set(0, "open", false);
  Frames(50);
  EXPECT_EQ(Said(), "open");
  Time::SetScale(1);
  Frames(50);
  EXPECT_EQ(Said(), "hit");
}

TEST_F(SkeletonTest, AUnitThatIsSwitchedOffStandsStillAndOneThatLeavesForgets) {
  Template pattern("3001");
  pattern.Pattern().Add<Skeleton>().animation = "idle";
  SceneObject& unit = Pool::Spawn(pattern, {});
  Skeleton& skeleton = *unit.Get<Skeleton>();
  EXPECT_EQ(skeleton.CurrentName(), "idle");
  skeleton.completed.Add([](TrackEntry& entry) { Say(entry.name.Text()); });
  // This listener hangs on the one entry. It must be gone after the despawn, whereas the
  // skeleton's own listener from the line above still reports "hit" in the next life.
  skeleton.Set(0, "die", false)->completed.Add([](TrackEntry&) { Say("corpse"); });
  unit.SetActive(false);
  Frames(100);
  EXPECT_EQ(Said(), "");
  unit.SetActive(true);
  Frames(30);
  Pool::Despawn(unit);
  Frames(100);
  EXPECT_EQ(&Pool::Spawn(pattern, {}), &unit);  // its next life
  EXPECT_EQ(skeleton.CurrentName(), "idle");
  skeleton.Set(0, "hit", false);
  Frames(100);
  EXPECT_EQ(Said(), "hit");
}

TEST_F(SkeletonTest, WithoutItsAssetNothingHangs) {
  Skeleton& unit = Make("nobody");
  // Whoever waits for the end of an animation must go on even if there is nothing to play, so
  // completion is still reported.
  unit.Set(0, "die", false);
  Frames(2);
  EXPECT_EQ(Said(), "die");
}

}  // namespace
}  // namespace Engine
