#pragma once

#include <functional>

#include "game/core/ui/properties.h"
#include "game/data/reward.h"

namespace Drevan {

// Asks whether to exchange for these. The exchange itself is up to the opener.
struct PopupEventExchangeRewardsProperties : WindowProperties {
  explicit PopupEventExchangeRewardsProperties(std::vector<Reward> rewards = {}, std::function<void()> onConfirm = {})
      : rewards(std::move(rewards)), onConfirm(std::move(onConfirm)) {}
  std::vector<Reward> rewards;
  std::function<void()> onConfirm;
};

}  // namespace Drevan
