#include "game/data/reward.h"

namespace Drevan {
namespace {

TEST(Reward, MergesWhatIsEqualInOrder) {
  std::vector<Reward> first = {{ResourceType::Money, 0, 100, 0}, {ResourceType::Inventory, 1, 2, InventoryType::Rune}};
  std::vector<Reward> second = {{ResourceType::Money, 0, 50, 0},
                                {ResourceType::Inventory, 1, 5, InventoryType::SpellFragment},
                                {ResourceType::Money, 1, 10, 0}};
  std::string found;
  for (const Reward& reward : Reward::MergeRewards({first, second}))
    found += std::string(Engine::NameOf(reward.type)) + std::to_string(reward.id) + "x" +
             std::to_string(reward.number) + " ";
  EXPECT_EQ(found, "Money0x150 Inventory1x2 Inventory1x5 Money1x10 ");
}

}  // namespace
}  // namespace Drevan
