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
  bool IsWaiting() const override { return CheckAnyCanExchange(); }
  void ForgetProgress() override;

  // The runes with which the player wants to pay.
  std::vector<int> GetChooseRuneItem(int exchangeEventItemId) const;
  void SetChooseRuneItems(int exchangeEventItemId, std::vector<int> runeIds);
  void UpdateChooseRuneItems();  // without those that are gone or worn

  Engine::Dict<int, std::pair<std::int64_t, int>> dictExchange;  // the season and how often in it
  Engine::Dict<int, std::vector<int>> dictChooseForRuneItem;

 private:
  bool Test(int itemId, bool onlyChosenRunes) const;
};

class BingoEventUserData : public SeasonEventUserData, public QuestProgress {
 public:
  // The rows, the diagonal that rises, the columns, the one that falls, and at last the whole board.
  std::array<bool, 9> FullLines() const;
  bool IsWaiting() const override;
  void ForgetProgress() override;
  void PayWaiting(const PayGifts& pay) override;

  std::vector<int> listRewardReceived;  // lines
};

// One turn a day is free, others cost a token.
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

// Purchases in the store bring points, and those open chests.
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
