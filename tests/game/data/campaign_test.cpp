#include "game/data/campaign.h"

#include "game/data/game_container.h"

namespace Drevan {
namespace {

TEST(Campaign, StagesOpenEachOther) {
  auto& maps = GameContainer::Instance().Get<MapDataBase>();
  const UnlockCampaignData& chain = maps.GetUnlockCampaignData();
  struct {
    int id, before;
  } cases[] = {{0, -1}, {1, 0}, {100, 0}, {101, 100}, {1900, 1800}, {10000, 1900}, {10001, 10000}};
  for (auto& [id, before] : cases) EXPECT_EQ(chain.GetUnlockMap(id), before) << id;
  EXPECT_EQ(maps.GetNextCampaign(0, 19), 10000);
  EXPECT_EQ(maps.GetNextCampaign(1, 19), 12000);  // beyond the last one
  EXPECT_EQ(GameContainer::Instance().GetMapData(10201)->stageId, 2);
  EXPECT_EQ(GameContainer::Instance().GetWorldMapSize(1), 20);
}

TEST(Campaign, StarsPayForAllBetween) {
  RewardCampaignInfo info;
  for (int star = 0; star <= 3; star++)
    info.starRewards.push_back({star, {{ResourceType::Money, star == 0, 10 + star}}});
  std::vector<Reward> rewards = info.GetStarReward(1, 3);
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_EQ(rewards[0].number, 12 + 13);
  EXPECT_EQ(rewards[1].number, 10);
  EXPECT_THROW(info.GetStarReward(2, 2), std::out_of_range);
  EXPECT_THROW(info.GetStarReward(2, 4), std::out_of_range);
  MapStatBase start{.condition2Star = 10, .condition3Star = 18};
  for (auto [lives, stars] : {std::pair(18, 3), {17, 2}, {10, 2}, {9, 1}, {0, 1}})
    EXPECT_EQ(start.GetStar(lives), stars);
}

TEST(Campaign, EnemiesAreKnownInTheOrderOfTheirComing) {
  MapCampaignInfo map;
  for (auto [wave, enemy] : {std::pair(1, 3005), {2, 3001}, {3, 3005}})
    map.waveInfos.push_back({.wave = wave, .enemyId = enemy});
  EXPECT_EQ(map.GetEnemyUnlock(), (std::vector{3005, 3001}));
  EXPECT_EQ(map.GetTotalEnemyInMapById(3005), 2);
  EXPECT_EQ(map.GetMapData().Size(), 3u);
}

}  // namespace
}  // namespace Drevan
