#pragma once

#include "engine/services/store.h"

namespace Engine {

class Mailbox;
class Preferences;

// A store where nothing costs money. Purchases that nobody has taken are remembered until the next run.
class TestStore : public StoreService {
 public:
  TestStore(Mailbox& mailbox, Preferences& preferences, bool isOpen = true)
      : isOpen(isOpen), mailbox(mailbox), preferences(preferences) {}

  bool isOpen;
  // Completes what the store says of a product.
  std::function<void(StoreProduct&)> describe;
  // Lets the player choose. No answer is a no; without this, everything is bought.
  std::function<void(const StoreProduct&, std::function<void(bool)> answer)> ask;

  Kind GetKind() const override { return Kind::Other; }
  void Start(const std::vector<Item>& items, Listener listener) override;
  const std::vector<StoreProduct>& Products() const override { return products; }
  void Buy(std::string_view id) override;
  void Restore(std::function<void(bool, std::string)> done) override;

 private:
  void Report(const std::string& transaction, const std::string& id);
  void ReportAll(const char* list);

  Mailbox& mailbox;
  Preferences& preferences;
  Listener listener;
  std::vector<StoreProduct> products;
};

}  // namespace Engine
