#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "tests/game/battle/flow/battle_flow_test.h"

namespace Drevan {

using namespace Engine;

using WaveTest = FlowTest;

TEST_F(WaveTest, EnemiesComeByTheirGroupsAndLines) {
  Enter(0);
  // Line 0: three at 3, 5 and 7 s, which ends at 9; then a pause of 2 * 1 s. Line 2 goes on beside it.
  UseWaves({{0, 0, 0, 3001, 3, 2, 1}, {0, 0, 0, 0, 1, 1, 0}, {0, 0, 0, 3002, 1, 0, 1}, {0, 0, 2, 3001, 1, 0, 0.5f}});
  std::vector<std::pair<int, int>> came;  // tenths of a second, and the id
  Waves().Execute();
  const double begin = Time::Now();
  std::set<std::uint32_t> known;
  for (int i = 0; i < 280; i++) {
    for (EnemyBase* enemy : Enemies())
      if (known.insert(enemy->LifeId()).second) came.push_back({int((Time::Now() - begin) * 10), enemy->Id()});
    Frames(1, step);
  }
  ASSERT_EQ(came.size(), 5u);
  const int due[] = {5, 30, 50, 70, 120};
  for (std::size_t i = 0; i < 5; i++) EXPECT_NEAR(came[i].first, due[i], 3) << i;
  EXPECT_EQ(came.back().second, 3002);
}

TEST_F(WaveTest, AtMidnightTheyAreHardier) {
  float health[2];
  for (const int mode : {0, 1}) {
    Enter(mode);
    UseWaves({{0, 0, 0, 3001, 1, 0, 0}});
    Waves().Execute();
    Seconds(1);
    ASSERT_EQ(Enemies().size(), 1u);
    EXPECT_EQ(Enemies()[0]->level, mode + 1);
    health[mode] = Enemies()[0]->Stats().Value(RPGStatType::Health);
  }
  EXPECT_GT(health[1], health[0]);
}

TEST_F(WaveTest, TheNextOneComesByItselfOrPaysWhenCalled) {
  Enter(0);
  UseWaves({{0, 0, 0, 3001, 1, 0, 0}, {1, 0, 0, 3001, 1, 0, 0}, {2, 0, 0, 3001, 1, 0, 0}});
  int started = 0;
  Events::Listen(GamePlayEvent::OnStartGame, &Battle(), [&] { started++; });
  EXPECT_TRUE(Waves().CanCallEarly());
  EXPECT_EQ(Waves().Cooldown(), 0);
  EXPECT_TRUE(Waves().CallEnemyEarly());
  EXPECT_EQ(Waves().waveChanged, 1);
  EXPECT_FALSE(Waves().CallEnemyEarly());  // its enemies have just come

  Seconds(3.5f);
  EXPECT_TRUE(Waves().CanCallEarly());
  Seconds(4);
  EXPECT_EQ(Waves().Cooldown(), 14);
  const std::int64_t gold = Gold();
  EXPECT_TRUE(Waves().CallEnemyEarly());
  EXPECT_GE(Gold(), gold + 42);
  EXPECT_EQ(Waves().CurrWave(), 1);
  Seconds(20);
  EXPECT_EQ(Waves().CurrWave(), 1);  // the clock that ran before the call is forgotten
  Seconds(2);
  EXPECT_EQ(Waves().CurrWave(), 2);
  Seconds(60);
  EXPECT_EQ(Waves().CurrWave(), 2);
  EXPECT_EQ(started, 1);
  EXPECT_EQ(Battle().EarlyWave, 2);
}

TEST_F(WaveTest, ASpawnThatFailsCostsOneEnemy) {
  Enter(0);
  UseWaves({{0, 0, 0, 9999, 2, 0.5f, 0}, {0, 0, 0, 3001, 2, 0.5f, 0}, {0, 0, 77, 3001, 1, 0, 0}});
  Waves().Execute();
  Seconds(5);
  EXPECT_EQ(Spawner().GetCountEnemy(), 2);
  KillAll();
  EXPECT_TRUE(PlayOn(5));
  EXPECT_TRUE(Battle().GetResult()->isWin);
}

TEST_F(WaveTest, EachKindGetsItsShareOfTheGold) {
  Enter(0);
  GamePlayData& data = GamePlayData::Instance();
  const int whole = data.GetGoldDropInWave(0);
  ASSERT_GT(whole, 0);
  data.CalculateGoldDropInWave(0, {{0, 0, 0, 3001, 2, 0, 0}, {0, 0, 1, 3001, 1, 0, 0}, {0, 0, 0, 3004, 1, 0, 0}});
  const int runner = data.GetGoldReceiveKillEnemy(3001), brute = data.GetGoldReceiveKillEnemy(3004);
  EXPECT_GT(runner, 0);
  EXPECT_GT(brute, runner);
  EXPECT_EQ(3 * runner + brute + data.GetGoldRemainAfterWave(), whole);
  EXPECT_LT(data.GetGoldRemainAfterWave(), 4);
  EXPECT_EQ(data.GetGoldReceiveKillEnemy(3002), 0);
  EXPECT_EQ(data.GetGoldDropInWave(99), 0);
  data.CalculateGoldDropInWave(0, {});
  EXPECT_EQ(data.GetGoldRemainAfterWave(), whole);
}

TEST_F(WaveTest, PausingTwiceDoesNotForgetTheSpeed) {
  Enter(0);
  Battle().SetSpeed(2);
  Battle().PauseGame();
  Battle().PauseGame();
  EXPECT_EQ(Time::Scale(), 0);
  Battle().ResumeGame();
  EXPECT_EQ(Battle().Speed(), 2);
  EXPECT_EQ(Time::Scale(), 2);
  Battle().ResumeGame();
  EXPECT_EQ(Time::Scale(), 2);
}

}  // namespace Drevan
