#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

struct StoreProduct {
  std::string id, storeId;  // the second one is the store's own
  bool isConsumable = true, isEnabled = true, isAvailable = true;
  // In the player's language and money; empty where the store says nothing.
  std::string title, description, priceText, currency;
  double price = 0;
};

struct StorePurchase {
  StoreProduct product;
  std::string transactionId, receipt;
};

// Sells for real money. All answers come later, from the mailbox.
class StoreService {
 public:
  enum class Kind { Other, GooglePlay, AppleAppStore };
  enum class Refusal { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

  struct Listener {
    // One of these two answers Start.
    std::function<void()> started;
    std::function<void(Refusal)> refused;
    // One of these two ends each Buy. The first may also come without one: for what was bought or left open earlier. It
    // gives whether the goods are handed over; if not, the purchase is reported again after the next Start.
    std::function<bool(const StorePurchase&)> bought;
    std::function<void(const StoreProduct&, std::string_view reason)> failed;
  };
  static constexpr std::string_view saidNo = "the player said no";  // of all reasons, the one that he knows

  struct Item {
    std::string id;
    bool isConsumable = true;
  };

  virtual ~StoreService() = default;
  virtual Kind GetKind() const = 0;
  virtual void Start(const std::vector<Item>& items, Listener listener) = 0;
  virtual const std::vector<StoreProduct>& Products() const = 0;  // none before the store has started
  virtual void Buy(std::string_view id) = 0;
  // Reports again what lasts and was bought earlier, then says whether that worked, and why not.
  virtual void Restore(std::function<void(bool, std::string)> done) = 0;

  const StoreProduct* Find(std::string_view id) const {
    for (const StoreProduct& product : Products())
      if (product.id == id) return &product;
    return nullptr;
  }
};

}  // namespace Engine
