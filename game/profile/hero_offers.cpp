#include "game/profile/hero_offers.h"

#include "game/profile/events/hero_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/offers.h"
#include "game/profile/user_data.h"
#include "game/screens/events.h"
#include "game/screens/offers.h"

namespace Drevan::Ultilities {

std::string GetBundleUnlockHero(int heroId) {
  UserEventData& events = UserEvents();
  switch (heroId) {
    case 1004:
      return events.hero4BundleUserData->CheckCanShow() ? ScreenIds::hero_4_bundle : "";
    case 1005:
      return events.hero5BundleUserData->CheckCanShow() ? ScreenIds::hero_5_bundle : "";
    case 1006:
      return events.Get<NewHeroEventUserData>().CheckCanShow() ? ScreenIds::new_hero_event : "";
    case 1009:
      return events.Get<UpcomingHeroEventUserData>().CheckCanShow() ? ScreenIds::upcoming_hero_event : "";
    default:
      return "";
  }
}

}  // namespace Drevan::Ultilities
