#pragma once

#include <array>

#include "game/profile/events/base_event.h"
#include "game/profile/quest_user_data.h"

// Events that a server opens for a season.
namespace Drevan {

// Things for other things.
class EventExchangeUserData : public SeasonEventUserData {
 public:
  int GetExchange(int itemId) const;  // how often, this season
  void Exchange(int itemId);
  bool CheckCanExchange(int itemId) const;
  bool CheckAnyCanExchange() const;  // counting all runes that nobody wears instead of the chosen ones

  // The runes with which the player wants to pay.
  std::vector<int> GetChooseRuneItem(int exchangeEventItemId) const;
  void SetChooseRuneItems(int exchangeEventItemId, std::vector<int> runeIds);
  void UpdateChooseRuneItems();  // without those that are gone or worn

  void HandleResetNewSeason(std::int64_t newSeasonId) override;
  bool CheckCanShow() override;

  Engine::Dict<int, std::pair<std::int64_t, int>> dictExchange;  // the season and how often in it
  std::int64_t seasonId = 0;
  Engine::Dict<int, std::vector<int>> dictChooseForRuneItem;

 protected:
  std::int64_t& SeasonId() override { return seasonId; }

 private:
  bool Test(int itemId, bool onlyChosenRunes) const;
};
RECORD_OF(EventExchangeUserData, BaseEventUserData, dictExchange, seasonId, dictChooseForRuneItem)

class BingoEventUserData : public SeasonEventUserData, public QuestProgress {
 public:
  // The rows, the diagonal that rises, the columns, the one that falls, and at last the whole board.
  std::array<bool, 9> FullLines() const;
  void PayWaiting(const PayGifts& pay) override;
  void HandleResetNewSeason(std::int64_t newSeasonId) override;
  bool CheckCanShow() override;

  std::int64_t seasonId = 0;
  std::vector<int> listRewardReceived;  // lines

 protected:
  std::int64_t& SeasonId() override { return seasonId; }
};
RECORD_OF(BingoEventUserData, BaseEventUserData, dictQuestData, seasonId, listRewardReceived)

// One turn a day is free, others cost a token.
class EventLuckyWheelUserData : public SeasonEventUserData {
 public:
  bool CanUseFree() const;
  bool CanTurn() const;
  bool UseTurn(int randomResult);
  void PayWaiting(const PayGifts& pay) override;  // a turn for each token
  void HandleResetNewSeason(std::int64_t newSeasonId) override;
  bool CheckCanShow() override;

  std::int64_t seasonId = 0;
  int currentRewardIndex = 0;  // where the last turn ended
  std::int64_t timeForResetFree = 0;

 protected:
  std::int64_t& SeasonId() override { return seasonId; }
};
RECORD_OF(EventLuckyWheelUserData, BaseEventUserData, seasonId, currentRewardIndex, timeForResetFree)

// Purchases in the store bring points, and those open chests.
class EventIAPPoolUserData : public SeasonEventUserData {
 public:
  bool CheckAnyRewardCanClaim() const;
  void PayWaiting(const PayGifts& pay) override;
  void HandleResetNewSeason(std::int64_t newSeasonId) override;
  bool CheckCanShow() override;

  std::vector<int> listCheatOpened;  // chests
  std::int64_t seasonId = 0;
  float moneyRemain = 0;  // what a price left over below a whole point

 protected:
  std::int64_t& SeasonId() override { return seasonId; }
};
RECORD_OF(EventIAPPoolUserData, BaseEventUserData, listCheatOpened, seasonId, moneyRemain)

}  // namespace Drevan
