#include "engine/sound/mixer.h"
#include "engine/sound/limiter.h"

#include <numeric>

namespace Engine::Sound {
namespace {

constexpr std::int16_t half = 16384;

std::shared_ptr<LateClip> MakeClip(std::vector<std::int16_t> frames, std::size_t loopStart = 0, bool ready = true) {
  auto clip = std::make_shared<LateClip>();
  for (std::int16_t frame : frames) clip->clip.samples.insert(clip->clip.samples.end(), {frame, frame});
  clip->clip.loopStart = loopStart;
  clip->ready = ready;
  return clip;
}

std::shared_ptr<LateClip> Tone(std::int16_t level) { return MakeClip(std::vector<std::int16_t>(1000, level)); }

struct SoundMixer : testing::Test {
  // The left side of what is heard in that time, in blocks as a device asks for them.
  std::vector<float> Hear(float seconds) {
    std::vector<float> heard, block(2 * 441);
    for (int i = 0; i < int(seconds * 100 + 0.5f); i++) {
      mixer.Mix(block);
      for (std::size_t j = 0; j < block.size(); j += 2) heard.push_back(block[j]);
    }
    return heard;
  }
  float LevelAfter(float seconds) { return Hear(seconds).back(); }

  Mixer mixer;
};

TEST_F(SoundMixer, LoopsFromItsLoopStartWithoutASeam) {
  std::vector<std::int16_t> ramp(700);
  std::iota(ramp.begin(), ramp.end(), std::int16_t(1));
  mixer.Play(1, MakeClip(ramp, 300), 1, true);
  std::vector<float> heard = Hear(0.4f);
  for (std::size_t i = 14000; i < heard.size(); i++) {  // it has faded in
    std::size_t frame = i < 700 ? i : 300 + (i - 700) % 400;
    ASSERT_FLOAT_EQ(heard[i] * 32768, float(ramp[frame])) << i;
  }
}

TEST_F(SoundMixer, WaitsForClipsButABlowNeverComesLate) {
  auto soon = MakeClip({half, half}, 0, false), late = MakeClip({half, half}, 0, false);
  auto none = MakeClip({}, 0, false);
  mixer.Play(1, soon, 1, false);
  mixer.Play(2, none, 1, true);
  EXPECT_EQ(LevelAfter(0.1f), 0);
  soon->ready = none->ready = true;
  EXPECT_EQ(Hear(0.01f)[1], 0.5f);

  mixer.Play(3, late, 1, false);
  mixer.Play(4, late, 0.5f, true);
  Hear(0.4f);
  late->ready = true;
  EXPECT_EQ(LevelAfter(0.4f), 0.25f);
}

TEST_F(SoundMixer, MusicCrossfadesOnceTheNextPieceIsReady) {
  auto next = MakeClip(std::vector<std::int16_t>(1000, half), 0, false);
  mixer.PlayMusic(Tone(half), 1, false);
  EXPECT_EQ(Hear(0.01f)[0], 0.5f);
  mixer.PlayMusic(next, 0, false);
  EXPECT_EQ(LevelAfter(2), 0.5f);
  next->ready = true;
  float during = LevelAfter(0.6f);
  EXPECT_GT(during, 0.3f);  // as loud together as one alone
  EXPECT_LT(during, 0.4f);
  EXPECT_EQ(LevelAfter(1), 0);
  mixer.PlayMusic(next, 1, false);
  EXPECT_EQ(LevelAfter(0.1f), 0.5f);
}

// Each frame is as loud as it is late.
TEST_F(SoundMixer, APieceBeginsWithAnotherPartEachTimeAndAfterAFanfare) {
  std::vector<std::int16_t> ramp(300000);
  for (std::size_t i = 0; i < ramp.size(); i++) ramp[i] = std::int16_t(i / 10);
  auto piece = MakeClip(ramp);
  piece->clip.begins = {0, 100000, 200000};
  mixer.PlayMusic(piece, 1, false);
  EXPECT_LT(LevelAfter(0.5f) * 327680, 30000);
  mixer.StopLoopsOfScene();
  Hear(1.5f);
  mixer.PlayMusic(piece, 1, false);
  EXPECT_NEAR(LevelAfter(0.1f) * 327680, 104410, 20);

  auto fanfare = MakeClip(std::vector<std::int16_t>(3 * 44100));
  fanfare->clip.lowersMusic = 18;
  mixer.Play(1, fanfare, 1, false);
  Hear(2.02f);
  EXPECT_LT(LevelAfter(0.01f), 0.15f);
  Hear(1);
  EXPECT_NEAR(LevelAfter(0.1f) * 327680, 200000 + 1.1f * 44100, 1000);

  // After the last part comes the one in which the loop starts, from its beginning.
  auto other = MakeClip(ramp, 60000);
  other->clip.begins = {0, 50000, 100000};
  mixer.PlayMusic(other, 1, false);
  Hear(2.5f);
  mixer.StopLoopsOfScene();
  Hear(1.5f);
  mixer.PlayMusic(other, 1, false);
  EXPECT_NEAR(LevelAfter(0.1f) * 327680, 54410, 20);
}

TEST_F(SoundMixer, ASceneTakesItsLoopsWithIt) {
  struct Case {
    const char* name;
    std::function<void(Mixer&)> play;
    float after;
  };
  const std::vector<Case> cases = {
      {"a loop", [](Mixer& m) { m.Play(1, Tone(half), 1, true); }, 0},
      {"a long cry", [](Mixer& m) { m.Play(1, MakeClip(std::vector<std::int16_t>(200000, half)), 1, false); }, 0.5f},
      {"its music", [](Mixer& m) { m.PlayMusic(Tone(half), 1, false); }, 0},
      {"kept music", [](Mixer& m) { m.PlayMusic(Tone(half), 1, true); }, 0.5f},
  };
  for (const Case& c : cases) {
    Mixer mixer;
    std::vector<float> out(2 * 22050);
    c.play(mixer);
    mixer.Mix(out);
    EXPECT_EQ(out.back(), 0.5f) << c.name;
    mixer.StopLoopsOfScene();
    for (int i = 0; i < 4; i++) mixer.Mix(out);
    EXPECT_EQ(out.back(), c.after) << c.name;
  }
}

TEST_F(SoundMixer, LoopsOfABattleAreSilentWhileTimeStands) {
  mixer.StopTime(true);
  mixer.PlayInTime(1, Tone(half), 1);
  EXPECT_EQ(LevelAfter(0.5f), 0);
  mixer.StopTime(false);
  EXPECT_EQ(LevelAfter(0.5f), 0.5f);
  mixer.StopTime(true);
  EXPECT_EQ(LevelAfter(0.5f), 0);
  mixer.Play(2, Tone(half), 0.5f, true);  // the wind goes on
  EXPECT_EQ(LevelAfter(0.5f), 0.25f);
}

TEST_F(SoundMixer, AFanfareLowersTheMusicWhileItPlays) {
  auto fanfare = MakeClip(std::vector<std::int16_t>(44100));
  fanfare->clip.lowersMusic = 20;
  mixer.PlayMusic(Tone(half), 1, false);
  mixer.Play(1, fanfare, 1, false);
  EXPECT_NEAR(LevelAfter(0.5f), 0.05f, 1e-3f);
  EXPECT_EQ(LevelAfter(2), 0.5f);
}

TEST(Limiter, TurnsPeaksDownBeforeTheyArrive) {
  Limiter limiter;
  std::vector<float> heard;
  for (int block = 0; block < 219; block++) {
    std::vector<float> out(2 * 441);
    for (std::size_t i = 0; i < out.size(); i++) {
      const float loud = block % 40 == 20 ? 3 : block % 40 == 24 && i > 300 ? 1.2f : 0.4f;
      out[i] = loud * (i / 2 % 50 < 25 ? 1 : -1);
    }
    limiter.Run(out);
    for (std::size_t i = 0; i < out.size(); i += 2) heard.push_back(std::abs(out[i]));
  }
  EXPECT_LE(*std::ranges::max_element(heard), Limiter::ceiling * 1.0001f);
  EXPECT_NEAR(heard[4000], 0.4f * Limiter::gain, 1e-4f);  // what is soft enough only gets louder
  EXPECT_GT(heard.back(), 0.45f);                         // nearly up again
}

TEST_F(SoundMixer, VolumesMoveSmoothly) {
  mixer.Play(1, Tone(half), 1, true);
  Hear(1);
  mixer.SetVolumes(0.001f, 1);
  float previous = 0.5f;
  for (float sample : Hear(0.02f)) {
    ASSERT_NEAR(sample, previous, 0.01f);
    previous = sample;
  }
  EXPECT_NEAR(previous, 0.0005f, 1e-6f);
}

}  // namespace
}  // namespace Engine::Sound
