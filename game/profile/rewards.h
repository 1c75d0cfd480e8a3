#pragma once

#include <string>

#include "game/data/reward.h"

namespace Drevan {

// What the player's state makes of rewards: grants them, and turns random and packed ones into what the player gets.
class PlayerRewards : public RewardRules {
 public:
  std::vector<Reward> GenRewards(std::span<const Reward> rewards) override;
  void AddToUserData(std::span<const Reward> rewards, bool isSave, const std::string& source,
                     const std::string& sourceId, bool isPurchase) override;

  static Reward GetRuneRandom(int rarity);
  // A spell that is already held comes as copies, and as fragments once there are enough of them.
  static Reward CreateSpellReward(int spellId);
  static std::optional<Reward> GetRewardSpell(int rarity, const std::vector<Reward>& before);
};

// What a gift code's server answered. Throws a FileError that says what is wrong with it: unknown kinds, or more than
// anybody would give.
RewardContainer ReadGiftRewards(std::string document);

}  // namespace Drevan
