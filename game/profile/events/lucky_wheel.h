#pragma once

#include "game/profile/events/base_event.h"

namespace Drevan {

// The Miller's Wheel: one turn a day is free, others cost a token.
class EventLuckyWheelUserData : public SeasonEventUserData {
 public:
  bool CanUseFree() const;
  bool CanTurn() const;
  bool UseTurn(int randomResult);
  bool IsWaiting() const override { return CanTurn(); }
  void ForgetProgress() override;
  void PayWaiting(const PayGifts& pay) override;  // a turn for each token

  int currentRewardIndex = 0;  // where the last turn ended
  std::int64_t timeForResetFree = 0;
};

}  // namespace Drevan
