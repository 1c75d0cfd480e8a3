#pragma once

#include <functional>
#include <string>

#include "game/core/ui/properties.h"
#include "game/core/ui/screen.h"
#include "game/data/reward.h"

// What the popups that offer something for a show are opened with.
namespace Drevan {

// The answer comes once, however the popup closes.
struct PopupWatchAdsAddLifePointWindowProperties {
  std::function<void(bool granted)> answer;
};
SCREEN(popup_watch_ads_add_life_point, PopupWatchAdsAddLifePointWindowProperties)

// The day's gifts are paid already: a show brings the last one once more.
struct PopupWatchAdsDailyCheckInWindowProperties {
  using Act = std::function<void()>;
  std::vector<Reward> rewards;
  Act onWatchAds, onSkip;
};
SCREEN(popup_watch_ads_daily_check_in, PopupWatchAdsDailyCheckInWindowProperties)

// Lets the player choose between gems and a show. The opener does what was chosen.
struct PopupWatchAdsOrUseGemWindowProperties {
  using Act = std::function<void()>;

  std::string textExchange, textWatchAds, titleText, descriptionText, textGemCost;
  Act btnGemClick, btnWatchAdClick, btnCloseClick;
};
SCREEN(popup_watch_ads_or_use_gem, PopupWatchAdsOrUseGemWindowProperties)

// Offers gifts; the opener plays its own show for them. Closed in any other way it is a no.
struct PopupWatchAdsRewardsGeneralWindowProperties {
  using Act = std::function<void()>;
  std::vector<Reward> rewards;
  std::string title, description, claim;
  Act onClaim, onClose;
};
SCREEN(popup_watch_ads_rewards_general, PopupWatchAdsRewardsGeneralWindowProperties)

// The day's chests once more. Runs `callback` after they were paid.
struct PopupWatchAdsRewardsWindowProperties {
  std::vector<Reward> rewards;
  std::function<void()> callback;
};
SCREEN(popup_watch_ads_rewards, PopupWatchAdsRewardsWindowProperties)

SCREEN(popup_watch_ads_call_hero)

}  // namespace Drevan
