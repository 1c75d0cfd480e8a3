#include "engine/effects/effect.h"

#include <fstream>

#include "engine/effects/recipes.h"
#include "engine/files/folders.h"
#include "engine/sound/sound.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

using Effects::Recipes;

TEST(Effects, ANameMayHoldASkin) {
  ASSERT_TRUE(Recipes::Find("Hero/1002_03_archer_impact"));
  EXPECT_EQ(Recipes::Find("Hero/1002_03_archer_impact")->length, Recipes::Find("Hero/1002_archer_impact")->length);
  EXPECT_NE(std::ranges::find(Recipes::Pictures(), "effects/coin_glint blue=violet gold=steel"),
            Recipes::Pictures().end());
  EXPECT_EQ(Recipes::Find("Hero/nothing"), nullptr);
}

TEST(Effects, ABrokenRecipeIsNone) {
  const TemporaryFolder folder;
  std::ofstream(folder.path / "common.json") << "{}";
  std::ofstream(folder.path / "pale.json") << R"({"loop": 1, "layers": [{"picture": "a", "colour": []}]})";
  Recipes::Open(folder.path);
  EXPECT_EQ(Recipes::Find("pale"), nullptr);
  Recipes::Open("assets/Effects");
}

TEST(Effects, TheSameSeedGivesTheSamePicture) {
  const Effects::Recipe& recipe = *Recipes::Find("Battle/confetti");
  std::vector<Effects::Sprite> drawn[2], other;
  for (auto& sprites : drawn) {
    Effects::Running effect(recipe, 7, {});
    for (int i = 0; i < 30; i++) effect.Advance(0.02f);
    effect.Draw(sprites);
  }
  Effects::Running effect(recipe, 8, {});
  effect.Advance(0.6f);
  effect.Draw(other);
  ASSERT_GT(drawn[0].size(), 10);
  EXPECT_EQ(drawn[0].size(), drawn[1].size());
  EXPECT_EQ(drawn[0][3].at, drawn[1][3].at);
  EXPECT_FALSE(drawn[0][3].at == other[3].at);
}

// Also on somebody who looks to the left.
TEST(Effects, WhatPointsDownDoesSoOnBothSides) {
  for (const bool mirrored : {false, true}) {
    std::vector<Effects::Sprite> drawn;
    Effects::Running effect(*Recipes::Find("Enemy/3037_skill_2_phase_2_a_warning"), 1, {.mirrored = mirrored});
    effect.Advance(0.5f, {.mirrored = mirrored});
    effect.Draw(drawn);
    ASSERT_EQ(drawn.size(), 1U);
    EXPECT_GT(drawn[0].at.y, 50);
    EXPECT_EQ(drawn[0].at.x < 0, mirrored);
  }
}

class EffectTest : public WorldTest {
 protected:
  static Effect& Spawn(const Template& pattern, const char* name) {
    SceneObject& object = Pool::Spawn(pattern, {1, 2});
    Effect& effect = *object.Get<Effect>();
    effect.effect = name;
    effect.Play();
    return effect;
  }
  static int Alive() { return int(Scenes::FindAll<Effect>().size()); }

  Template pattern{"effect"};
  void SetUp() override {
    WorldTest::SetUp();
    pattern.Pattern().Add<Effect>().effect = "Battle/fury";
  }
};

TEST_F(EffectTest, AShortOneEndsAndMayGiveItsObjectBack) {
  Effect& effect = Spawn(pattern, "Tower/2001_archer_impact");
  effect.leaves = true;
  Frames(int(effect.Length() / 0.02f) - 1);
  EXPECT_TRUE(effect.IsPlaying());
  Frames(3);
  EXPECT_TRUE(Pool::IsResting(effect.Object()));
}

TEST_F(EffectTest, ALoopGoesOnUntilItIsStoppedAndFades) {
  Effect& effect = Spawn(pattern, "Others/hero_aura");
  Frames(1000);
  EXPECT_TRUE(effect.IsPlaying());
  effect.Stop();
  Frames(5);
  EXPECT_TRUE(effect.IsPlaying());
  Frames(50);
  EXPECT_FALSE(effect.IsPlaying());
}

TEST_F(EffectTest, WhatIsDespawnedFadesWhereItWas) {
  Effect& effect = Spawn(pattern, "Others/hero_aura");
  Frames(100);
  Pool::Despawn(effect.Object());
  EXPECT_FALSE(effect.IsPlaying());
  ASSERT_EQ(Alive(), 1);
  const Effect& rest = *Scenes::Find<Effect>();
  EXPECT_EQ(rest.Object().Position(), Vec3(1, 2));
  std::vector<Effects::Sprite> sprites;
  rest.Running()->Draw(sprites);
  ASSERT_FALSE(sprites.empty());
  EXPECT_NEAR(sprites[0].at.x, 93.75f, 60);
  EXPECT_NEAR(sprites[0].at.y, -187.5f, 60);
  Frames(50);
  EXPECT_EQ(Alive(), 0);
}

}  // namespace
}  // namespace Engine
