#include "engine/services/test_store.h"

#include "engine/base/guard.h"
#include "engine/files/codec.h"
#include "engine/files/preferences.h"
#include "engine/services/mailbox.h"

namespace Engine {

namespace {

// Lists of purchases among the preferences: a transaction and its product a line.
constexpr const char *unfinished = "store.unfinished", *owned = "store.owned";

std::string Line(const std::string& transaction, const std::string& id) { return transaction + ' ' + id + '\n'; }

}  // namespace

void TestStore::Start(const std::vector<Item>& items, Listener newListener) {
  mailbox.Post([this, items, newListener = std::move(newListener)] {
    products.clear();
    listener = newListener;
    if (!isOpen || items.empty()) {
      Refusal refusal = isOpen ? Refusal::NoProductsAvailable : Refusal::PurchasingUnavailable;
      if (listener.refused) listener.refused(refusal);
      return;
    }
    for (const Item& item : items) {
      StoreProduct product{.id = item.id, .storeId = item.id, .isConsumable = item.isConsumable};
      if (describe) describe(product);
      products.push_back(std::move(product));
    }
    mailbox.Post([this] { ReportAll(unfinished); });
    if (listener.started) listener.started();
  });
}

void TestStore::Buy(std::string_view id) {
  auto decide = [this, id = std::string(id)](bool isWanted) {
    const StoreProduct* product = Find(id);
    if (!isWanted || !product || !product->isAvailable) {
      const std::string_view reason = product && product->isAvailable ? saidNo : "not for sale";
      if (listener.failed) listener.failed(product ? *product : StoreProduct{.id = id}, reason);
      return;
    }
    std::string transaction = Sha256Hex(SecretBytes(32)).substr(0, 16);
    {
      const Preferences::Together all(preferences);
      preferences.Set(unfinished, preferences.Text(unfinished) + Line(transaction, id));
      if (!product->isConsumable) preferences.Set(owned, preferences.Text(owned) + Line(transaction, id));
    }
    preferences.Flush();
    Report(transaction, id);
  };
  mailbox.Post([this, id = std::string(id), answer = OneAnswer<bool>(mailbox, decide, false)] {
    const StoreProduct* product = Find(id);
    if (ask && product && product->isAvailable) {
      ask(*product, answer);
    } else {
      answer(true);
    }
  });
}

void TestStore::Report(const std::string& transaction, const std::string& id) {
  const StoreProduct* product = Find(id);
  if (!product || !listener.bought) return;
  bool isTaken = false;
  StorePurchase purchase{*product, transaction, "test " + transaction};
  Guarded(nullptr, [&] { isTaken = listener.bought(purchase); });
  if (!isTaken) return;
  std::string list = preferences.Text(unfinished), line = Line(transaction, id);
  if (std::size_t at = list.find(line); at != list.npos) preferences.Set(unfinished, list.erase(at, line.size()));
}

void TestStore::ReportAll(const char* list) {
  std::string rest = preferences.Text(list);
  while (!rest.empty()) {
    std::size_t space = rest.find(' '), end = rest.find('\n');
    std::string transaction = rest.substr(0, space), id = rest.substr(space + 1, end - space - 1);
    rest.erase(0, end + 1);
    Report(transaction, id);
  }
}

void TestStore::Restore(std::function<void(bool, std::string)> done) {
  mailbox.Post([this, done = std::move(done)] {
    bool hasStarted = !products.empty();
    if (hasStarted) ReportAll(owned);
    if (done) done(hasStarted, hasStarted ? "" : "the store is closed");
  });
}

}  // namespace Engine
