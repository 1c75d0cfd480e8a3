#pragma once

#include "game/profile/inventory.h"

namespace Drevan {

// The player's money and things together. A battle's gold and lives lie in the battle; who wants to save some of them
// with the player finds room here, too.
class ResourceController {
 public:
  ResourceController();

  void Add(ResourceType resourceType, int moneyType, std::int64_t value) { Store(resourceType).Add(moneyType, value); }
  void Sub(ResourceType resourceType, int moneyType, std::int64_t value) { Store(resourceType).Sub(moneyType, value); }
  void Clear(ResourceType resourceType);
  std::int64_t GetMoney(int moneyType) const { return Balance(ResourceType::Money, moneyType); }
  std::int64_t GetMoneyInGame(int moneyType) const { return Balance(ResourceType::MoneyInGame, moneyType); }

  Inventory& GetInventory();
  void GetListRuneType();  // fills the list below from the runes that are held

  Engine::Dict<ResourceType, std::unique_ptr<ResourceBase>> resourceDict;
  std::vector<int> listRuneIdUnlocks;  // the kinds of runes that the player ever had

 private:
  Money& Store(ResourceType type);
  std::int64_t Balance(ResourceType type, int moneyType) const;
  template <class T>
  T& Get(ResourceType type);
};
RECORD(ResourceController, PROPERTY(resourceDict), PROPERTY(listRuneIdUnlocks))

}  // namespace Drevan
