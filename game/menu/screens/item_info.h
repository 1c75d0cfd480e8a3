#pragma once

#include "game/core/ui/properties.h"
#include "game/data/reward.h"

namespace Drevan {

// Explains one thing that can be had.
struct ItemInfoWindowProperties : WindowProperties {
  explicit ItemInfoWindowProperties(ResourceType resourceType = ResourceType::None, int id = 0, int itemType = 0,
                                    int number = 0, bool shard = false)
      : resourceType(resourceType), itemId(id), itemType(itemType), numberItem(number), isShard(shard) {}
  explicit ItemInfoWindowProperties(const Reward& reward, bool shard = false)
      : ItemInfoWindowProperties(reward.type, reward.id, reward.itemType, reward.number, shard) {}
  ResourceType resourceType;
  int itemId, itemType, numberItem;
  bool isShard;  // a scrap of that very spell
};

}  // namespace Drevan
