#pragma once

#include <functional>
#include <string>

#include "game/core/ui/properties.h"
#include "game/data/reward.h"

// What the popups that offer something for a show are opened with.
namespace Drevan {

// The answer comes once, however the popup closes.
struct PopupWatchAdsAddLifePointWindowProperties : WindowProperties {
  explicit PopupWatchAdsAddLifePointWindowProperties(std::function<void(bool granted)> answer = {})
      : answer(std::move(answer)) {}
  std::function<void(bool granted)> answer;
};

// The day's gifts are paid already: a show brings the last one once more.
struct PopupWatchAdsDailyCheckInWindowProperties : WindowProperties {
  using Act = std::function<void()>;
  explicit PopupWatchAdsDailyCheckInWindowProperties(std::vector<Reward> rewards = {}, Act onWatchAds = {},
                                                     Act onSkip = {})
      : rewards(std::move(rewards)), onWatchAds(std::move(onWatchAds)), onSkip(std::move(onSkip)) {}
  std::vector<Reward> rewards;
  Act onWatchAds, onSkip;
};

// Lets the player choose between gems and a show. The opener does what was chosen.
struct PopupWatchAdsOrUseGemWindowProperties : WindowProperties {
  using Act = std::function<void()>;
  PopupWatchAdsOrUseGemWindowProperties() = default;
  PopupWatchAdsOrUseGemWindowProperties(std::string textExchange, std::string textWatchAds, std::string titleText,
                                        std::string descriptionText, std::string textGemCost, Act btnGemClick,
                                        Act btnWatchAdClick, Act btnCloseClick = {})
      : textExchange(std::move(textExchange)),
        textWatchAds(std::move(textWatchAds)),
        titleText(std::move(titleText)),
        descriptionText(std::move(descriptionText)),
        textGemCost(std::move(textGemCost)),
        btnGemClick(std::move(btnGemClick)),
        btnWatchAdClick(std::move(btnWatchAdClick)),
        btnCloseClick(std::move(btnCloseClick)) {}
  std::string textExchange, textWatchAds, titleText, descriptionText, textGemCost;
  Act btnGemClick, btnWatchAdClick, btnCloseClick;
};

// Offers gifts; the opener plays its own show for them. Closed in any other way it is a no.
struct PopupWatchAdsRewardsGeneralWindowProperties : WindowProperties {
  using Act = std::function<void()>;
  explicit PopupWatchAdsRewardsGeneralWindowProperties(std::vector<Reward> rewards = {}, std::string title = {},
                                                       std::string description = {}, std::string claim = {},
                                                       Act onClaim = {}, Act onClose = {})
      : rewards(std::move(rewards)),
        title(std::move(title)),
        description(std::move(description)),
        claim(std::move(claim)),
        onClaim(std::move(onClaim)),
        onClose(std::move(onClose)) {}
  std::vector<Reward> rewards;
  std::string title, description, claim;
  Act onClaim, onClose;
};

// The day's chests once more. Runs `callback` after they were paid.
struct PopupWatchAdsRewardsWindowProperties : WindowProperties {
  explicit PopupWatchAdsRewardsWindowProperties(std::vector<Reward> rewards = {}, std::function<void()> callback = {})
      : rewards(std::move(rewards)), callback(std::move(callback)) {}
  std::vector<Reward> rewards;
  std::function<void()> callback;
};

}  // namespace Drevan
