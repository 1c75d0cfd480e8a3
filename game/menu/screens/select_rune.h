#pragma once

#include "game/core/ui/properties.h"
#include "game/data/season_events.h"

namespace Drevan {

// Asks with which runes the player wants to pay in an exchange.
struct PopupEventExchangeSelectRuneWindowProperties : WindowProperties {
  explicit PopupEventExchangeSelectRuneWindowProperties(EventExchangeReward reward = {}) : reward(reward) {}
  EventExchangeReward reward;
};

}  // namespace Drevan
