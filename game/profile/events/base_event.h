#pragma once

#include <functional>

#include "engine/record/record.h"
#include "game/data/reward.h"

namespace CorvelUtils {
struct EventCondition;
}

namespace Drevan {

// When that event is open, as a server said it; none while it isn't listed.
const CorvelUtils::EventCondition* FindEventCondition(int eventId);

// Takes all that the player has of a currency, as its season or day is over. Saves.
void DropMoney(int moneyType, const std::string& source = "", const std::string& sourceId = "");

// Grants gifts; the source is for reports.
using PayGifts = std::function<void(const std::vector<Reward>& gifts, const std::string& source)>;

// The player's side of an event that a server opens for some time. Asking whether it can be shown opens and closes it.
class BaseEventUserData {
 public:
  virtual ~BaseEventUserData() = default;

  virtual std::int64_t TimeRemain() const;
  virtual bool CheckCanShow() { return false; }
  // Hands out all that the player could take now, and marks it as taken. What is spare is exchanged.
  virtual void PayWaiting(const PayGifts& /*pay*/) {}
  bool MayWait() const { return timeEndEvent > 0 && !isPaid; }
  bool IsToPay() const;  // it was open and is over, and what waits in it wasn't paid yet
  void SetPaid() { isOpen = false, isPaid = true; }
  void SetTimeEnd(std::int64_t timeEnd) { timeEndEvent = timeEnd; }
  void SetTimeStart(std::int64_t timeStart) { timeStartEvent = timeStart; }

  std::int64_t timeEndEvent = 0, timeStartEvent = 0;
  bool isOpen = false;
  bool isPaid = false;  // nothing waits from the last time that it was open

 protected:
  struct Window {
    std::int64_t start, end;  // both ends belong to it
  };
  // `opened` runs when the event opens for this player. It doesn't before the last time's gifts are paid. Another
  // season ends the one that is open, whenever that should have ended.
  bool CheckWindow(Window window, bool isAllowed, const std::function<void()>& opened = {}, bool isNewSeason = false);
};
RECORD(BaseEventUserData, timeEndEvent, timeStartEvent, isOpen, isPaid)

// Has seasons, each of which begins without progress.
class SeasonEventUserData : public BaseEventUserData {
 public:
  virtual void HandleResetNewSeason(std::int64_t newSeasonId) = 0;

 protected:
  // `isFirstNew`: what was done before the first season doesn't count in it.
  bool CheckSeason(int eventId, bool isFirstNew = false);
  virtual std::int64_t& SeasonId() = 0;
};

}  // namespace Drevan
