#include "game/shop/product_effects.h"

#include <map>

#include "engine/base/guard.h"
#include "engine/object/of_world.h"

namespace Drevan {

static Engine::OfWorld<std::map<std::string, ProductEffects::Effect>> ofProducts, ofAll;
static Engine::OfWorld<std::map<std::string, std::function<void()>>> followers;

void ProductEffects::Add(const std::string& productId, Effect effect) {
  ofProducts->insert_or_assign(productId, std::move(effect));
}

void ProductEffects::AddForAll(const std::string& name, Effect effect) {
  ofAll->insert_or_assign(name, std::move(effect));
}

void ProductEffects::Run(const ShopItemData& item) {
  auto found = ofProducts->find(item.productId);
  if (found != ofProducts->end()) found->second(item);
  for (auto& [name, effect] : *ofAll) Engine::Guarded(nullptr, [&, &effect = effect] { effect(item); });
}

void ProductEffects::Follow(const std::string& name, std::function<void()> add) {
  add();
  followers->insert_or_assign(name, std::move(add));
}

void ProductEffects::Renew() {
  for (const auto& [name, add] : *followers) add();
}

}  // namespace Drevan
