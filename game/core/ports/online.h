#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "game/core/ports/port.h"

namespace Engine {
struct StorePurchase;
}

// What the lower rooms ask of the online services. Whoever fills these in logs their failures: no report throws.
namespace Drevan {

class Analytics : public Port<Analytics> {
 public:
  virtual ~Analytics() = default;

  // A currency or item changed by `value`. Without a source it isn't reported.
  virtual void LogResource(const std::string& /*itemCategory*/, const std::string& /*itemBranch*/,
                           const std::string& /*itemId*/, const std::string& /*itemName*/, float /*value*/,
                           float /*valueRemaining*/, const std::string& /*source*/, const std::string& /*sourceId*/,
                           bool /*isPurchase*/) {}
  virtual void SetCurrency(int /*moneyType*/, std::int64_t /*value*/) {}
  virtual void SetRemainingGem(const std::string& /*gem*/) {}
  virtual void SetRemainingCrystal(const std::string& /*crystal*/) {}
  virtual void LogHeroStatChange(int /*heroId*/) {}
  virtual void PassTutorial(int /*stepId*/, const std::string& /*stepName*/) {}
  virtual void TapToStart() {}
  virtual void ButtonClick(const std::string& /*category*/, const std::string& /*name*/, int /*id*/) {}
  virtual void SetStageStart(int /*campaignId*/, const std::vector<int>& /*heroList*/) {}

  virtual void PurchaseClick(const std::string& /*productId*/) {}
  virtual void SetIapCount(const std::string& /*count*/) {}
  virtual void SetRevenue(const std::string& /*dollars*/) {}
  virtual void AdClick(const std::string& /*location*/, const std::string& /*adId*/) {}
  virtual void AdReward(const std::string& /*location*/, const std::string& /*adId*/) {}
  // What a show paid for that is no money and no item.
  virtual void LogWatchAds(const std::string& /*itemId*/, const std::string& /*placement*/) {}
  virtual void TrackAdsImpression(double /*revenue*/, const std::string& /*placement*/) {}
  virtual void SpellLevelUp(int /*spellId*/, int /*level*/) {}

  // Variants of tables that the remote configuration chooses; 0 is the common one.
  virtual int GetIapDataId() { return 0; }
  virtual int GetCampaignLevelDesignDataId() { return 0; }
};

class Attribution : public Port<Attribution> {
 public:
  virtual ~Attribution() = default;
  virtual void EndAppSessionEvent(int /*sessions*/) {}
  virtual void OnlineTimeEvent(int /*seconds*/) {}
  virtual void CompleteTutorialEvent() {}
  virtual void Init(bool /*isDebug*/) {}  // once the advert service has started
  virtual void CompleteAdsEvent(const std::string& /*location*/) {}
  virtual void CompleteAdCountEvent(int /*count*/) {}
};

// The makers' own record of what was bought.
class PurchasingLog : public Port<PurchasingLog> {
 public:
  virtual ~PurchasingLog() = default;
  virtual void LogPurchase(const Engine::StorePurchase& /*purchase*/) {}
};

class CloudSave : public Port<CloudSave> {
 public:
  virtual ~CloudSave() = default;
  virtual bool AutoSave(bool /*showNotifyOnSuccess*/) { return false; }
  virtual bool IsAuthenticated() { return false; }
  // The game's own server knows its player without being asked, and keeps what it keeps on this computer.
  virtual bool IsOnThisComputer() { return false; }
  // Goes on once the server knows the player. Where he has to connect himself, a note leads him to the button instead.
  virtual void Connect(std::function<void()> goOn) {
    if (IsAuthenticated()) goOn();
  }
};

// Questions to the game's servers. The answer comes later, or never.
class ServerQuestions : public Port<ServerQuestions> {
 public:
  static constexpr int timeSuccess = 0, banSuccess = 200;

  virtual ~ServerQuestions() = default;
  // A server is set up and the device has a network. Without, nobody waits for an answer.
  virtual bool IsReachable() { return false; }
  virtual bool HasPassedVersionCheck() { return false; }  // this version may play on
  // Goes on unless there must be an update first.
  virtual void VerifyVersion(std::function<void()> goOn) { goOn(); }
  virtual void AskTime(std::function<void(int code, std::int64_t milliseconds)> /*answer*/) {}
  virtual void AskBan(std::function<void(int code, bool isBanned)> /*answer*/) {}
};

}  // namespace Drevan
