#pragma once

#include <functional>

#include "game/core/ui/properties.h"
#include "game/data/offers.h"

namespace Drevan {

struct OfferPackageWindowProperties : WindowProperties {
  explicit OfferPackageWindowProperties(OfferPackageIds packageId = OfferPackageIds::None,
                                        std::function<void()> successCallBack = {})
      : packageId(packageId), SuccessCallBack(std::move(successCallBack)) {}
  OfferPackageIds packageId;
  std::function<void()> SuccessCallBack;
};

}  // namespace Drevan
