#pragma once

#include <map>
#include <string>

#include "game/core/ports/online.h"

namespace Drevan {

// Tells the attribution service the few steps by which an installation is credited to what brought the player.
class AppsflyerUtils : public Attribution {
 public:
  static AppsflyerUtils& Instance();
  void Init(bool isDebugMode) override;  // the first call counts
  std::string GetAppsflyerId() const;

  void SetFirstOpen();
  void CompleteTutorialEvent() override;
  void CompleteStageEvent(int stageId);
  void CompleteAdsEvent(const std::string& location) override;
  void PurChase(const std::string& productId, const std::string& revenue);
  void EndAppSessionEvent(int times) override;
  void OnlineTimeEvent(int timeInSeconds) override;
  // The others are counted: "lose_campaign", and how often it came before.
  void CountedEvent(const char* what, int times);
  void CompleteAdCountEvent(int completeAdCount) override { CountedEvent("complete_ad", completeAdCount); }

 private:
  using Values = std::map<std::string, std::string>;
  void TrackingEvent(const std::string& eventName, const Values& eventValues = {});
  void Milestone(const std::string& eventName, Values eventValues = {});

  bool _started = false;
};

}  // namespace Drevan
