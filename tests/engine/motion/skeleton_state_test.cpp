#include "engine/motion/skeleton_state.h"

#include "engine/base/log.h"
#include "engine/time/frame.h"

namespace Engine {
namespace {

constexpr float frame = 1 / 60.0f;

// A skeleton that writes down all it tells.
class SkeletonStateTest : public testing::Test {
 protected:
  static std::shared_ptr<const SkeletonAsset> MakeAsset() {
    auto asset = std::make_shared<SkeletonAsset>();
    asset->name = "goblin";
    asset->animations = {{.name = "idle", .length = 0.5f},
                         {.name = "attack", .length = 0.9f, .events = {{"strike", 0.4f}, {"over", 0.9f}}},
                         {.name = "die", .length = 0.2f}};
    return asset;
  }

  SkeletonStateTest() {
    state.started.Add([this](TrackEntry& entry) { Write("start", entry); });
    state.completed.Add([this](TrackEntry& entry) { Write("complete", entry); });
    state.ended.Add([this](TrackEntry& entry) { Write("end", entry); });
    state.event.Add([this](TrackEntry& entry, Name event) { Write(event.Text(), entry); });
  }

  void Write(const std::string& what, const TrackEntry& entry) { told += what + " " + entry.name.Text() + ", "; }
  void Run(int frames, float seconds = frame) {
    for (int i = 0; i < frames; i++) state.Advance(seconds);
  }
  std::string Told() { return std::exchange(told, ""); }

  SkeletonState state{MakeAsset()};
  std::string told;
};

TEST_F(SkeletonStateTest, TellsEventsBeforeTheCompletionInTheNearestFrame) {
  state.Set(0, "attack", false);
  Run(23);
  EXPECT_EQ(Told(), "start attack, ");
  Run(1);
  EXPECT_EQ(Told(), "strike attack, ");
  Run(29);
  EXPECT_EQ(Told(), "");
  Run(1);
  EXPECT_EQ(Told(), "over attack, complete attack, ");
  Run(100);
  EXPECT_EQ(Told(), "");
  EXPECT_EQ(state.CurrentName(), "attack");
}

TEST_F(SkeletonStateTest, AnAttackMayRepeatEveryLengthOfItsAnimation) {
  for (float step : {1 / 60.0f, 1 / 50.0f, 1 / 33.0f, 0.1f}) {
    int strikes = 0;
    float since = 0.9f;
    for (int i = 0; i < 1000; i++, since += step) {
      if (since >= 0.9f) {
        state.Set(0, "attack", false)->completed.Add([&](TrackEntry&) { strikes--; });
        since = 0, strikes++;
      }
      state.Advance(step);
    }
    EXPECT_LE(strikes, 1) << step;
  }
}

TEST_F(SkeletonStateTest, CompletesEveryPassOfALoop) {
  state.Set(0, "idle", true);
  Run(300);
  EXPECT_EQ(
      Told(), "start idle, " + [] {
        std::string ten;
        for (int i = 0; i < 10; i++) ten += "complete idle, ";
        return ten;
      }());
  Run(1, 1.2f);
  EXPECT_EQ(Told(), "complete idle, complete idle, complete idle, ");
}

TEST_F(SkeletonStateTest, WhatWasReplacedEndsAndNeverCompletes) {
  TrackEntryRef attack = state.Set(0, "attack", false);
  attack->completed.Add([&](TrackEntry&) { ADD_FAILURE(); });
  attack->ended.Add([&](TrackEntry&) { told += "own end, "; });
  TrackEntryRef queued = state.Add(0, "idle", true);
  Run(30);
  Told();
  state.Set(0, "die", false);
  EXPECT_EQ(Told(), "own end, end attack, start die, ");
  EXPECT_TRUE(queued->IsOver());
  Run(100);
  EXPECT_EQ(Told(), "complete die, ");

  attack->speed = 1;  // still safe to touch
  EXPECT_TRUE(attack->IsOver());
  EXPECT_FALSE(attack->IsComplete());
  EXPECT_EQ(attack->name, "attack");
}

TEST_F(SkeletonStateTest, HandlersMaySetAnimations) {
  TrackEntryRef attack = state.Set(0, "attack", false);
  attack->completed.Add([&](TrackEntry&) { state.Set(0, "die", false); });
  attack->completed.Add([&](TrackEntry&) { told += "second listener, "; });
  Run(54);
  EXPECT_EQ(Told(),
            "start attack, strike attack, over attack, end attack, start die, second listener, complete attack, ");
  EXPECT_EQ(state.Current()->Time(), 0);  // it starts with the next frame
  Run(12);
  EXPECT_EQ(Told(), "complete die, ");

  state.Set(0, "attack", false)->event.Add([&](TrackEntry&, Name) { state.Set(0, "idle", true); });
  Told();
  Run(24);
  EXPECT_EQ(Told(), "end attack, start idle, strike attack, ");
}

TEST_F(SkeletonStateTest, AnExceptionEndsOnlyTheCallThatThrewIt) {
  state.Set(0, "die", false)->completed.Add([](TrackEntry&) { throw std::runtime_error("boom"); });
  Run(60);
  EXPECT_EQ(Told(), "start die, complete die, ");
}

TEST_F(SkeletonStateTest, QueuedOnesFollow) {
  state.Add(0, "idle", true);  // on an empty track: at once
  Run(10);
  state.Add(0, "attack", false);
  state.Add(0, "die", false, 0.5f);
  Run(19);
  EXPECT_EQ(Told(), "start idle, ");
  Run(1);
  EXPECT_EQ(Told(), "complete idle, end idle, start attack, ");
  Run(30);
  EXPECT_EQ(Told(), "strike attack, end attack, start die, ");
  Run(60);
  state.Add(0, "idle", true);  // after one that rests at its end
  Run(1);
  EXPECT_EQ(Told(), "complete die, end die, start idle, ");
}

TEST_F(SkeletonStateTest, SpeedsMultiplyAndNoneFreezes) {
  TrackEntryRef attack = state.Set(0, "attack", false);
  attack->speed = 1.5f;
  state.speed = 2;
  Run(17);
  EXPECT_EQ(Told(), "start attack, strike attack, ");
  state.speed = 0;
  Run(100);
  state.speed = 2;
  attack->speed = 0;
  Run(100);
  EXPECT_EQ(Told(), "");
  attack->speed = 1.5f;
  Run(1);
  EXPECT_EQ(Told(), "over attack, complete attack, ");
}

TEST_F(SkeletonStateTest, AnUnknownAnimationCompletesInTheNextFrame) {
  std::string log;
  Log::Listener listener([&](Log::Level, std::string_view text) { log += text; });
  EXPECT_EQ(state.Set(0, "atack", false)->length, 0);
  EXPECT_EQ(Told(), "start atack, ");
  Run(3);
  EXPECT_EQ(Told(), "complete atack, ");
  state.Set(0, "atack", true);
  Run(2);
  EXPECT_EQ(Told(), "end atack, start atack, complete atack, complete atack, ");
  EXPECT_EQ(log, "goblin: no animation \"atack\"");
}

TEST_F(SkeletonStateTest, TracksRunSideBySide) {
  state.Set(0, "idle", true);
  state.Set(1, "die", false);
  Run(12);
  EXPECT_EQ(Told(), "start idle, start die, complete die, ");
  state.Clear(1);
  EXPECT_EQ(Told(), "end die, ");
  EXPECT_EQ(state.CurrentName(1), Name());
  EXPECT_EQ(state.Current(1), nullptr);
  state.Clear();
  EXPECT_EQ(Told(), "end idle, ");
  Run(100);
  EXPECT_EQ(Told(), "");
}

TEST_F(SkeletonStateTest, AUnitThatLeavesIsCalledNoMore) {
  TrackEntryRef die = state.Set(0, "die", false);
  die->completed.Add([&](TrackEntry&) { state.Drop(); });
  die->completed.Add([](TrackEntry&) { ADD_FAILURE(); });
  die->ended.Add([](TrackEntry&) { ADD_FAILURE(); });
  Run(60);
  EXPECT_EQ(Told(), "start die, ");
  EXPECT_TRUE(die->IsOver());
  state.Set(0, "die", false);  // its next life: the skeleton's own listeners are still there
  Run(60);
  EXPECT_EQ(Told(), "start die, complete die, ");
}

TEST_F(SkeletonStateTest, OneSlotOrManyForACallback) {
  TrackEntryRef die = state.Set(0, "die", false);
  for (const char* name : {"first ", "second "}) die->completed.Set([this, name](TrackEntry&) { told += name; });
  die->completed.Add([this](TrackEntry&) { told += "and " + state.CurrentName().Text() + " "; });
  Told();
  Run(60);
  EXPECT_EQ(Told(), "second and die complete die, ");
}

Routine Follow(TrackEntryRef entry, std::string& told) {
  const bool struck = co_await entry->Event("strike");
  told += struck ? "struck, " : "no strike, ";
  const bool done = co_await entry->Completion();
  told += done ? "done, " : "not done, ";
}

TEST_F(SkeletonStateTest, RoutinesWaitAndLearnWhenItComesNoMore) {
  Frame::World world;
  const auto attack = [&](int frames) {
    Routines::StartShared(Follow(state.Set(0, "attack", false), told));
    Told();
    for (int i = 0; i < frames; i++) Frame::Run(frame), state.Advance(frame);
  };
  attack(60);
  EXPECT_EQ(Told(), "struck, strike attack, over attack, done, complete attack, ");
  attack(30);
  EXPECT_EQ(Told(), "struck, strike attack, ");
  state.Set(0, "idle", false);
  Frame::Run(frame);
  EXPECT_EQ(Told(), "end attack, start idle, not done, ");
  attack(1);
  state.Drop();
  Frame::Run(frame);
  EXPECT_EQ(Told(), "no strike, not done, ");
}

}  // namespace
}  // namespace Engine
