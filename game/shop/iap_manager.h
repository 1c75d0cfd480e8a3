#pragma once

#include <optional>

#include "engine/services/store.h"
#include "game/core/services/singleton.h"
#include "game/data/reward.h"

namespace Drevan {

// Stands between the game and the store. What was paid for is handed over once: the store hears of it when the player's
// state with the goods is on the disk, and reports until then.
class IapManager : public Singleton<IapManager> {
 public:
  using InitDone = std::function<void(bool)>;
  using BuyDone = std::function<void(bool success, const std::vector<Reward>& rewards)>;

  void Init(InitDone callback = {});
  bool IsInitialized() const { return isInitialized; }
  void ReInitIap();
  // The tables have changed: what screens show is what is paid for, and the store learns of new products.
  void Restock();

  // Ends in one answer, but for a tap while another purchase runs, which does nothing. `source` is for reports.
  void Buy(const std::string& productID, BuyDone callback, const std::string& source);
  bool HasSaidNo() const { return hasSaidNo; }  // the player, to the last purchase that he began
  void RestorePurchases();

  // What has come without a purchase that waited for it: the program had ended before. Each is given once.
  std::vector<Reward> TakeUnseen() { return std::exchange(unseen, {}); }

 private:
  struct Purchase {
    std::string productId, source;
    BuyDone callback;
  };

  void AskStore();
  void OnInitialized();
  void OnInitializeFailed(Engine::StoreService::Refusal reason);
  bool ProcessPurchase(const Engine::StorePurchase& purchase);
  void OnPurchaseFailed(const Engine::StoreProduct& product, std::string_view reason);
  void HandleNotConnectStore();
  void InvokeCallbackInitIAP(bool result);
  std::optional<Purchase> TakePurchase(const std::string& productId);

  bool isInitialized = false, isWaitForInit = false, hasSaidNo = false;
  InitDone callbackInit;
  std::optional<Purchase> inProgress;
  std::vector<Reward> unseen;
};

}  // namespace Drevan
