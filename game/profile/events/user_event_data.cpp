#include "game/profile/events/user_event_data.h"

#include "game/profile/events/community.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/late_gifts.h"
#include "game/profile/events/offer_purchase.h"
#include "game/profile/events/pass_tracks.h"

namespace Drevan {

UserEventData::UserEventData() = default;
UserEventData::~UserEventData() = default;

bool UserEventData::IsAnyFlashSaleOpen() const {
  return crystalFlashSaleUserData->isOpen || runeFlashSaleUserData->isOpen || spellFlashSaleUserData->isOpen;
}

std::vector<BaseBundleData*> UserEventData::Offers() {
  return {&*starterPackUserData,   &*buyNowUserData,         &*heroAcademyUserData,
          &*hero4BundleUserData,   &*hero5BundleUserData,    &*crystalFlashSaleUserData,
          &*runeFlashSaleUserData, &*spellFlashSaleUserData, &*shopStaminaUserData};
}

}  // namespace Drevan
