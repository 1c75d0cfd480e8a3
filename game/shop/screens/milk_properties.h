#pragma once

#include "game/core/ui/properties.h"
#include "game/core/ui/screen.h"
#include "game/shop/milk.h"

namespace Drevan {

struct SubscriptionSelectCustomRewardProperties {
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
  bool comeFromReselect = false;  // then the order goes on there
};
SCREEN(subscription_select_daily_reward, SubscriptionSelectCustomRewardProperties)

struct SubscriptionReselectCustomProperties {
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
  bool showsNewGifts = false;  // that were chosen for the next pack; else those of the running one
};
SCREEN(subscription_reselect_daily_reward, SubscriptionReselectCustomProperties)

struct SubscriptionTabInforProperties {
  int subTab = 0;
  SubscriptionType subscriptionType = SubscriptionType::Weekly;
};
SCREEN(subscription_tab_infor, SubscriptionTabInforProperties)

}  // namespace Drevan
