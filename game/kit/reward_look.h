#pragma once

#include <string>

#include "engine/draw/pictures.h"
#include "game/data/reward.h"

// What anything that can be had is called, and how it looks, wherever it is shown.
namespace Drevan {

struct RewardText {
  std::string name, description;
  int rarity = 0;
};
RewardText DescribeItem(const Reward& item, bool isShard);  // at length
RewardText DescribeToast(const Reward& reward);             // in passing

// An inventory thing: either a picture, or a sign on a rune stone.
struct ItemLook {
  int rarity = 0;
  Engine::Picture icon, stone, sign;

  Engine::Picture Background() const;
  Engine::Picture Border() const;
};
ItemLook LookOfItem(const Reward& item);

}  // namespace Drevan
