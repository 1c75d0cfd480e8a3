#include "game/shop/video_ad_player.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/online.h"
#include "game/core/utilities/popup_utils.h"
#include "game/data/ads.h"
#include "game/data/game_container.h"
#include "game/data/rows.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/daily_records.h"
#include "game/profile/subscription_user_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

static const AdEntity* FindPlacement(const std::string& placement) {
  return FindRow(GameContainer::Instance().GetAdRewardDatabase().ads, &AdEntity::placementName, placement);
}

static bool IsSkipped(const std::string& placement) {
  const LaunchFlags& flags = LaunchFlags::Current();
  const SubscriptionUserData& milk = *User().subscriptionUserData;
  return (flags.isCheat && !flags.enableAdsInCheat) || milk._monthData.HasBoughtAnyPack() ||
         (milk._weekData.HasBoughtAnyPack() && VideoAdPlayer::HasWatchAdsInMainMenu(placement));
}

bool VideoAdPlayer::HasWatchAdsInMainMenu(const std::string& placement) {
  const std::string name = "RewardMainMenuAds";
  return placement.size() == name.size() + 1 && placement.starts_with(name) && placement.back() >= '1' &&
         placement.back() <= '4';
}

bool VideoAdPlayer::HasShow(const std::string& placement) {
  const AdsManager* ads = AdsManager::Instance();
  return IsSkipped(placement) || (ads && ads->IsRewardAdsAvailable());
}

void VideoAdPlayer::PlayAdClick(const std::string& placement, Done done) {
  if (IsSkipped(placement)) {
    Engine::Events::Emit(GamePlayEvent::OnWatchVideo);
    return done(true);
  }
  isPlaying = true;
  Engine::Ref<VideoAdPlayer> self(*this);
  AdsManager::Instance()->ShowRewardAds(placement, [self, placement, done](AdsManager::End end) {
    if (self) self->isPlaying = false;
    if (self && end == AdsManager::End::Rewarded) return self->RewardedVideoAdRewardedEvent(placement, done);
    Engine::Guarded(nullptr, [&] { done(false); });
    if (end == AdsManager::End::Failed) PopupUtils::ShowToastNoti(L::popup::no_ads_available_txt());
  });
  const AdEntity* row = isPlaying ? FindPlacement(placement) : nullptr;
  if (row) Port<Analytics>::Get().AdClick(row->location, std::to_string(row->adId));
}

void VideoAdPlayer::RewardedVideoAdRewardedEvent(const std::string& placement, const Done& done) {
  Engine::Events::Emit(GamePlayEvent::OnWatchVideo);
  Engine::Guarded(nullptr, [&] { done(true); });
  const AdEntity* row = FindPlacement(placement);
  if (!row) return;
  Port<Analytics>::Get().AdReward(row->location, std::to_string(row->adId));
  Port<Attribution>::Get().CompleteAdsEvent(row->location);
  const int before = User().userAdDataWrapper->countCompletedAds++;
  if (before == 2 || before == 3 || before == 7) Port<Attribution>::Get().CompleteAdCountEvent(before);
}

}  // namespace Drevan
