#include "game/profile/resource_controller.h"

#include "game/data/reward.h"
#include "game/profile/lists.h"

namespace Drevan {

ResourceController::ResourceController() { GetInventory(); }

// A store is made when it is first needed.
template <class T>
T& ResourceController::Get(ResourceType type) {
  std::unique_ptr<ResourceBase>& store = resourceDict[type];
  auto* found = dynamic_cast<T*>(store.get());
  if (!found) store.reset(found = new T(type));
  return *found;
}

Inventory& ResourceController::GetInventory() { return Get<Inventory>(ResourceType::Inventory); }

Money& ResourceController::Store(ResourceType type) {
  if (type != ResourceType::Money && type != ResourceType::MoneyInGame)
    throw std::logic_error("there is no money of type " + std::to_string(int(type)));
  return Get<Money>(type);
}

std::int64_t ResourceController::Balance(ResourceType type, int moneyType) const {
  const std::unique_ptr<ResourceBase>* store = resourceDict.Find(type);
  auto* money = store ? dynamic_cast<const Money*>(store->get()) : nullptr;
  return money ? money->Get(moneyType) : 0;
}

void ResourceController::Clear(ResourceType resourceType) {
  if (std::unique_ptr<ResourceBase>* store = resourceDict.Find(resourceType)) (*store)->Clear();
}

void ResourceController::GetListRuneType() {
  auto runes = GetInventory().GetAll<RuneItem>(InventoryType::Rune);
  if (runes.empty()) return;
  listRuneIdUnlocks.clear();
  for (const auto& rune : runes) AddOnce(listRuneIdUnlocks, rune->GetRuneKind());
}

}  // namespace Drevan
