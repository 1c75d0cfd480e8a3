/*
 * Checks that a caged digger stays out of the battle until its wave, then walks off from its cage
 * as one ordinary enemy.
 */
#include "game/battle/enemies/caged_digger.h"
#include "game/data/campaign.h"
#include "game/install.h"
#include "tests/game/battle/flow/battle_flow_test.h"

namespace Drevan {

using namespace Engine;

TEST_F(FlowTest, ACagedDiggerJoinsTheEnemiesWithItsWave) {
  InstallEnemies();
  Enter(MapCampaignInfo::GetCampaignId(1, 7, 0));
  const Vec2 cage = Scenes::FindAll<CagedDigger>().at(0)->Position().Flat();
  Waves().waveChanged = 4;
  Seconds(5);
  EXPECT_TRUE(Enemies().empty());
  Waves().waveChanged = 5;
  Seconds(2);
  EXPECT_TRUE(Enemies().empty());
  // Freeing takes between 2 and 2.7 seconds from the change of wave.
  Seconds(0.7f);
  ASSERT_EQ(Spawner().GetCountEnemy(), 1);
  EnemyBase& freed = *Enemies()[0];
  EXPECT_EQ(freed.Id(), CagedDigger::id);
  EXPECT_LT(Distance(freed.Place(), cage), 1);
  Seconds(3);
  EXPECT_GT(Distance(freed.Place(), cage), 2);
  // Still one, so the cage lets nobody out twice.
  EXPECT_EQ(Spawner().GetCountEnemy(), 1);
}

}  // namespace Drevan
