#pragma once

#include <functional>

#include "game/core/ui/screen.h"
#include "game/data/offers.h"

// What screens about things to be had are opened with.
namespace Drevan {

// Explains one thing.
struct ItemInfoWindowProperties {
  Reward item;
  bool isShard = false;  // a scrap of that very spell
};
SCREEN(item_info, ItemInfoWindowProperties)

// Asks whether to exchange for these. The exchange itself is up to the opener.
struct PopupEventExchangeRewardsProperties {
  std::vector<Reward> rewards;
  std::function<void()> onConfirm;
};
SCREEN(popup_event_exchange_rewards, PopupEventExchangeRewardsProperties)

// Asks with which runes the player wants to pay in an exchange.
struct PopupEventExchangeSelectRuneWindowProperties {
  EventExchangeReward reward;
};
SCREEN(popup_select_rune_event_exchange, PopupEventExchangeSelectRuneWindowProperties)

struct OfferPackageWindowProperties {
  OfferPackageIds packageId = OfferPackageIds::None;
  std::function<void()> SuccessCallBack;
};
SCREEN(popup_offer_package, OfferPackageWindowProperties)

SCREEN(popup_giftcode)

}  // namespace Drevan
