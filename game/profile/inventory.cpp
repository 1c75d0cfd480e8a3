#include "game/profile/inventory.h"

#include "engine/base/log.h"
#include "game/profile/other_user_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

RECORD_OF(Inventory, ResourceBase, PROPERTY(inventoryDict))

void Inventory::Add(Item item) {
  auto* rune = dynamic_cast<RuneItem*>(item.get());
  if (rune) rune->itemId = User().otherUserData->totalRune++;
  std::vector<Item>& items = inventoryDict[item->inventoryType];
  auto same = std::find_if(items.begin(), items.end(), [&](const Item& held) { return held->itemId == item->itemId; });
  if (rune || same == items.end()) {
    items.push_back(std::move(item));
  } else {
    (*same)->quantity += item->quantity;
  }
}

void Inventory::Sub(const Item& item) { std::erase(inventoryDict.At(item->inventoryType), item); }

Inventory::Item Inventory::Get(int inventoryType, int itemId) const {
  for (const Item& item : GetAllInventoryByType(inventoryType))
    if (item->itemId == itemId) return item;
  return nullptr;
}

void Inventory::UpdateInventory(int inventoryType, Item itemInventory) {
  std::vector<Item>* items = inventoryDict.Find(inventoryType);
  if (!items) return Engine::Log::Error("item id " + std::to_string(itemInventory->itemId) + " is not exist");
  for (Item& item : *items)
    if (item->itemId == itemInventory->itemId) {
      item = std::move(itemInventory);
      return;
    }
}

const std::vector<Inventory::Item>& Inventory::GetAllInventoryByType(int itemType) const {
  static const std::vector<Item> none;
  const std::vector<Item>* items = inventoryDict.Find(itemType);
  return items ? *items : none;
}

}  // namespace Drevan
