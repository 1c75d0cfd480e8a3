#pragma once

#include "game/core/ui/properties.h"
#include "game/shop/milk.h"

namespace Drevan {

struct SubscriptionSelectCustomRewardProperties {
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
  bool comeFromReselect = false;  // then the order goes on there
};

struct SubscriptionReselectCustomProperties {
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
  bool showsNewGifts = false;  // that were chosen for the next pack; else those of the running one
};

struct SubscriptionTabInforProperties {
  int subTab = 0;
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
};

}  // namespace Drevan
