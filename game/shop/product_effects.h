#pragma once

#include <functional>
#include <string>

#include "game/data/shop.h"

namespace Drevan {

// What buying a product does beyond its rewards: a pack begins, a pass opens, an offer ends. It is a part of the grant,
// so it is saved with it, whoever started the purchase and whenever the store reports it. It shows nothing.
struct ProductEffects {
  using Effect = std::function<void(const ShopItemData&)>;

  // In place of the product's last one. Where it fails, nothing is sold.
  static void Add(const std::string& productId, Effect effect);
  static void AddForAll(const std::string& name, Effect effect);
  static void Run(const ShopItemData& item);

  // For products whose ids stand in tables: `add` runs now, and again whenever other tables hold.
  static void Follow(const std::string& name, std::function<void()> add);
  static void Renew();
};

}  // namespace Drevan
