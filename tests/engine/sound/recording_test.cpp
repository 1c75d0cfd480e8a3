#include "engine/sound/recording.h"

#include "tests/engine/sound/sound_folder.h"

namespace Engine::Synth {
namespace {

TEST(SoundRecording, PlaysOnFromAnywhereAsFromTheStart) {
  const auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "recorded/music/boss.ogg";
  if (!std::filesystem::exists(file)) GTEST_SKIP() << "built without recorded instruments";
  const Clip clip = ReadRecording(file.string());
  ASSERT_TRUE(clip.loops && clip.recording);
  EXPECT_TRUE(clip.samples.empty());  // it stays packed
  EXPECT_EQ(clip.begins.size(), 8u);

  constexpr std::size_t block = 735;
  std::vector<std::int16_t> through, part(2 * block);
  for (std::size_t at = 0; at < 400 * block; at += block) {
    clip.recording->Read(at, part);
    through.insert(through.end(), part.begin(), part.end());
  }
  EXPECT_GT(*std::ranges::max_element(through), 1000);
  for (const std::size_t at : {300 * block, 17 * block, std::size_t(0)}) {
    clip.recording->Read(at, part);
    EXPECT_TRUE(std::ranges::equal(part, std::span(through).subspan(2 * at, part.size()))) << at;
  }
}

TEST_F(SoundFolder, ABrokenRecordingIsRefused) {
  EXPECT_THROW(ReadRecording(Write("broken.ogg", "OggS and nothing else")), std::runtime_error);
  EXPECT_THROW(ReadRecording((folder / "none.ogg").string()), std::runtime_error);
}

}  // namespace
}  // namespace Engine::Synth
