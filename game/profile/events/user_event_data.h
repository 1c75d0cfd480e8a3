#pragma once

#include <memory>
#include <vector>

#include "game/profile/part.h"

namespace Engine {
class Record;
}

namespace Drevan {

class BaseBundleData;
class BuyNowNewUserData;
class BuyNowUserData;
class CommunityEventUserData;
class FirstPurchaseUserData;
class GloryRoadUserData;
class Hero4BundleUserData;
class Hero4ResourceFlashSaleUserData;
class Hero5BundleUserData;
class HeroAcademyUserData;
class HeroChallengeUserData;
class LateGiftsUserData;
class LiveEvent;
class RuneFlashSaleUserData;
class RunePackageUserData;
class ShopStaminaUserData;
class SpellFlashSaleUserData;
class SpellPackageUserData;
class StarterPackUserData;
class UpcomingHeroEventQuestUserData;
class UserOfferPurchaseData;
struct LiveEventKind;

template <class Event>
inline int liveEventId = 0;

// The states of all live events, by their numbers. Each class adds itself, see live_event.h.
class LiveEventStates {
 public:
  LiveEventStates();
  ~LiveEventStates();

  template <class Event>
  Event& Get() const {
    return static_cast<Event&>(At(liveEventId<Event>));
  }
  LiveEvent* Find(int id) const;  // none for a number that no event has
  const std::vector<std::unique_ptr<LiveEvent>>& LiveEvents() const { return all; }

  static void Add(const LiveEventKind& kind);
  static const Engine::Record& Parts();  // as the save calls them

 private:
  LiveEvent& At(int id) const;

  std::vector<std::unique_ptr<LiveEvent>> all;
};

// How the player stands in each event and offer.
struct UserEventData : LiveEventStates {
  UserEventData();
  ~UserEventData();

  bool IsAnyFlashSaleOpen() const;
  std::vector<BaseBundleData*> Offers();  // that end by themselves

  Part<CommunityEventUserData> communityEventUserData;
  Part<FirstPurchaseUserData> firstPurchase;
  Part<GloryRoadUserData> gloryRoadUser;
  Part<StarterPackUserData> starterPackUserData;
  Part<BuyNowUserData> buyNowUserData;
  Part<BuyNowNewUserData> buyNowNewUserData;
  Part<HeroChallengeUserData> heroChallengeUserData;
  Part<HeroAcademyUserData> heroAcademyUserData;
  Part<RunePackageUserData> runePackageUserData;
  Part<Hero4BundleUserData> hero4BundleUserData;
  Part<Hero4ResourceFlashSaleUserData> crystalFlashSaleUserData;
  Part<RuneFlashSaleUserData> runeFlashSaleUserData;
  Part<SpellFlashSaleUserData> spellFlashSaleUserData;
  Part<SpellPackageUserData> spellPackageUserData;
  Part<ShopStaminaUserData> shopStaminaUserData;
  Part<UserOfferPurchaseData> userOfferPurchaseData;
  Part<UpcomingHeroEventQuestUserData> upcomingHeroEventQuestUserData;
  Part<Hero5BundleUserData> hero5BundleUserData;
  Part<LateGiftsUserData> lateGifts;
};

}  // namespace Drevan
