#pragma once

#include "game/profile/events/base_event.h"

namespace Drevan {

// The Thank-You Shelf: purchases in the store bring points, and those open chests.
class EventIAPPoolUserData : public SeasonEventUserData {
 public:
  bool CheckAnyRewardCanClaim() const;
  bool IsWaiting() const override { return CheckAnyRewardCanClaim(); }
  void ForgetProgress() override;
  void PayWaiting(const PayGifts& pay) override;

  std::vector<int> listCheatOpened;  // chests
  float moneyRemain = 0;             // what a price left over below a whole point
};

}  // namespace Drevan
