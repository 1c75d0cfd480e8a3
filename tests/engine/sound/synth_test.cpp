#include "engine/sound/recipe.h"
#include "tests/engine/sound/sound_folder.h"

namespace Engine::Synth {
namespace {

using SoundRecipe = SoundFolder;

TEST_F(SoundRecipe, AVariantChangesWhatItNames) {
  Write("base.json", R"({"loudness": -18, "layers": {
    "wood": {"wave": "string", "pitch": "D3", "low": 900, "high": 200},
    "air": {"wave": "noise"}}})");
  Recipe recipe = ReadRecipe(Write("variant.json", R"({"like": "base", "pitch": 2, "layers": {
    "air": null, "wood": {"low": [1800, 0.1, 900]}, "bell": {"pitch": 440, "fm": [1.41, 0.4]}}})"));
  EXPECT_EQ(recipe.loudness, -18);
  EXPECT_EQ(recipe.pitch, 2);
  ASSERT_EQ(recipe.layers.size(), 2u);
  const Layer& wood = recipe.layers[0];
  EXPECT_EQ(wood.pitch, -10);
  ASSERT_EQ(wood.filters.size(), 2u);  // still in the order of the first file
  EXPECT_EQ(wood.filters[0].kind, Filter::Low);
  EXPECT_NEAR(wood.filters[0].cutoff.At(0.05f), (std::log2(1800.0f) + std::log2(900.0f)) / 2, 1e-4f);
  EXPECT_NEAR(recipe.layers[1].pitch, 9, 1e-3f);
}

TEST_F(SoundRecipe, MusicLoopsBackBehindItsIntroduction) {
  Write("flute.json", R"({"layers": {"a": {"wave": "triangle", "envelope": [0.01, 0.1, 0.6, 0.2]}}, "reverb": 0.2})");
  Recipe recipe = ReadRecipe(Write("tune.json", R"({"loudness": -23, "tempo": 240, "beats": 4, "loop": 1,
    "instruments": {"flute": {"like": "flute"}},
    "patterns": {"intro": "G4 - - -", "verse": "C5 E G E | D F A . | C E G E | D F A . | C E . . | C - - -"},
    "song": [{"flute": "intro"}, {"flute": "verse"}]})"));
  ASSERT_EQ(recipe.parts.size(), 1u);
  EXPECT_EQ(recipe.parts[0].notes.size(), 18u);
  EXPECT_FLOAT_EQ(recipe.loopFrom, 1);
  EXPECT_FLOAT_EQ(recipe.loopTo, 7);

  Clip clip = Render(recipe);
  EXPECT_NEAR(clip.loudness, -23, 0.1f);
  std::size_t end = clip.samples.size() / 2;
  ASSERT_EQ(end - clip.loopStart, 6u * sampleRate);
  // What leads to the loop's start sounds as what leads to its end, so nobody hears the jump.
  for (std::size_t i = 1; i < 4000; i++)
    ASSERT_NEAR(clip.samples[2 * (clip.loopStart - i)], clip.samples[2 * (end - i)], 12) << i;
}

}  // namespace
}  // namespace Engine::Synth
