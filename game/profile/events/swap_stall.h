#pragma once

#include "game/profile/events/base_event.h"

namespace Drevan {

// The Swap Stall: things for other things.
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

}  // namespace Drevan
