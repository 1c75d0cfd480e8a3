#pragma once

#include <string>

#include "game/data/gacha.h"
#include "game/data/reward.h"

namespace Drevan {

enum class ChestKind { Spell, Rune };  // as the event OnSummon numbers them

// Opens chests: what it costs, what comes out, and what the player's state remembers of it. Runes and spells go the
// same ways.
class Summoning {
 public:
  Summoning(ChestKind kind, SummonType type) : kind(kind), type(type) {}

  struct Payment {
    int money = 0;
    std::int64_t value = 0;  // 0: it is free
    friend bool operator==(const Payment&, const Payment&) = default;
  };
  // Keys if there are enough, else gems.
  Payment PriceOf(int number) const;
  bool CanPay(const Payment& payment) const;

  // All in one step: pays, grants and says so. `placement` names the show that paid for it.
  std::vector<Reward> Summon(int number, const Payment& payment, const std::string& placement = "") const;

  // The chest is free once, then for shows, then no more until its countdown is over.
  std::int64_t FreeIn() const;  // seconds
  void StartCountdown() const;
  int& WatchedAds() const;  // golden: today's; wooden: 1 while the one of this countdown is left
  int LimitWatchAds() const;

  // By rarity, each relative to the others.
  std::vector<float> Rates() const;
  const ChestKind kind;
  const SummonType type;

 private:
  GachaSpellDataBase Row(int number) const;
  int DrawRarity(bool isProtected) const;
  Reward DrawItem(int rarity) const;
};

}  // namespace Drevan
