#pragma once

#include "game/shop/ads_manager.h"

namespace Drevan {

// The way to every show that pays. Subscribers, and testers with their tools on, are paid at once.
class VideoAdPlayer : public Singleton<VideoAdPlayer> {
 public:
  using Done = std::function<void(bool isRewarded)>;

  bool IsPlaying() const { return isPlaying; }
  void PlayAdClick(const std::string& placementName, Done done);
  static bool HasShow(const std::string& placementName);  // or its pay without one
  static bool HasWatchAdsInMainMenu(const std::string& placement);

 private:
  void RewardedVideoAdRewardedEvent(const std::string& placement, const Done& done);
  bool isPlaying = false;
};

}  // namespace Drevan
