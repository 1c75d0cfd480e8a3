#pragma once

#include <functional>

#include "game/data/offers.h"
#include "game/data/season_events.h"

// What screens about things to be had are opened with.
namespace Drevan {

// item_info: explains one thing.
struct ItemInfoWindowProperties {
  Reward item;
  bool isShard = false;  // a scrap of that very spell
};

// Asks whether to exchange for these. The exchange itself is up to the opener.
struct PopupEventExchangeRewardsProperties {
  std::vector<Reward> rewards;
  std::function<void()> onConfirm;
};

// Asks with which runes the player wants to pay in an exchange.
struct PopupEventExchangeSelectRuneWindowProperties {
  EventExchangeReward reward;
};

struct OfferPackageWindowProperties {
  OfferPackageIds packageId = OfferPackageIds::None;
  std::function<void()> SuccessCallBack;
};

}  // namespace Drevan
