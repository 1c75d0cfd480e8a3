#pragma once

#include "game/core/ui/properties.h"
#include "game/shop/milk.h"

namespace Drevan {

struct SubscriptionSelectCustomRewardProperties : WindowProperties {
  explicit SubscriptionSelectCustomRewardProperties(SubscriptionType type = SubscriptionType::Weekly,
                                                    bool comeFromReselect = false)
      : subscriptionType(type), comeFromReselect(comeFromReselect) {}
  SubscriptionType subscriptionType;
  bool comeFromReselect;  // then the order goes on there
};

struct SubscriptionReselectCustomProperties : WindowProperties {
  explicit SubscriptionReselectCustomProperties(SubscriptionType type = SubscriptionType::Weekly, bool isNew = false)
      : subscriptionType(type), showsNewGifts(isNew) {}
  SubscriptionType subscriptionType;
  bool showsNewGifts;  // that were chosen for the next pack; else those of the running one
};

struct SubscriptionTabInforProperties : WindowProperties {
  explicit SubscriptionTabInforProperties(int subTab = 0, SubscriptionType type = SubscriptionType::Weekly)
      : subTab(subTab), subscriptionType(type) {}
  int subTab;
  SubscriptionType subscriptionType;
};

}  // namespace Drevan
