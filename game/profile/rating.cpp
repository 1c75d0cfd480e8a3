#include "game/profile/rating.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/game_config.h"
#include "game/core/ports/online.h"
#include "game/data/ads.h"
#include "game/data/campaign.h"
#include "game/data/game_container.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

static AccountData& Account() { return *User().accountData; }

bool RatingController::CheckCanShowRating(int campaignId) {
  const AccountData& account = Account();
  if (account.isCompleteRating || GameConfig::LinkGoogleStore().empty()) return false;
  const auto& stages = GameContainer::Instance().GetRatingDatabase().mapIdTriggers;
  const auto asks = [&](const auto& one) {
    return MapCampaignInfo::GetCampaignId(0, one.mapId, one.difficulty) == campaignId;
  };
  return std::ranges::any_of(stages, asks) &&
         std::ranges::find(account.mapCompleteShowRating, campaignId) == account.mapCompleteShowRating.end();
}

bool RatingController::IsPending() { return Account().idMapShowRating >= 0 && !GameConfig::LinkGoogleStore().empty(); }

void RatingController::Answer(bool isYes) {
  AccountData& account = Account();
  Port<Analytics>::Get().ButtonClick("stage", isYes ? "rate" : "later", account.idMapShowRating);
  account.isCompleteRating |= isYes;
  account.mapCompleteShowRating.push_back(std::exchange(account.idMapShowRating, -1));
}

void RatingController::HandleRatingCallback() {
  Engine::DeviceService& device = *Engine::Platform::Current().device;
  device.RequestReview([&device](bool isReady) {
    if (isReady) device.LaunchReview([] {});
  });
}

}  // namespace Drevan
