#pragma once

#include <array>

#include "game/profile/events/base_event.h"
#include "game/profile/quest_user_data.h"

namespace Drevan {

// The Village Quilt: quests side by side, whose full lines pay.
class BingoEventUserData : public SeasonEventUserData, public QuestProgress {
 public:
  // The rows, the diagonal that rises, the columns, the one that falls, and at last the whole board.
  std::array<bool, 9> FullLines() const;
  bool IsWaiting() const override;
  void ForgetProgress() override;
  void PayWaiting(const PayGifts& pay) override;

  std::vector<int> listRewardReceived;  // lines
};

}  // namespace Drevan
