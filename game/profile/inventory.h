#pragma once

#include "game/profile/items.h"
#include "game/profile/money.h"

namespace Drevan {

// The things that a player holds, by kind, in the order they were gained. Those of one id are one item; only runes are
// each an item of their own.
class Inventory : public ResourceBase {
 public:
  using Item = std::shared_ptr<ItemInventoryBase>;

  explicit Inventory(ResourceType type = ResourceType::Inventory) : ResourceBase(type) {}

  void Add(Item item);
  void Sub(const Item& item);  // that very one; of its kind there must have been some
  Item Get(int inventoryType, int itemId) const;
  void UpdateInventory(int inventoryType, Item itemInventory);  // takes the place of the one with its id
  const std::vector<Item>& GetAllInventoryByType(int itemType) const;

  template <class T>
  std::vector<std::shared_ptr<T>> GetAll(int itemType) const {
    std::vector<std::shared_ptr<T>> found;
    for (const Item& item : GetAllInventoryByType(itemType))
      if (auto fit = std::dynamic_pointer_cast<T>(item)) found.push_back(std::move(fit));
    return found;
  }

  Engine::Dict<int, std::vector<Item>> inventoryDict;
};

}  // namespace Drevan
