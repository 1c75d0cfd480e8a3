#pragma once

#include "game/profile/part.h"

namespace Drevan {

class BaseBundleData;
class BattlePassUserData;
class BingoEventUserData;
class BuyNowNewUserData;
class BuyNowUserData;
class CommunityEventUserData;
class EventExchangeUserData;
class EventIAPPoolUserData;
class EventLuckyWheelUserData;
class EventSevenDaysUserData;
class FirstPurchaseUserData;
class GloryRoadUserData;
class Hero4BundleUserData;
class Hero4ResourceFlashSaleUserData;
class Hero5BundleUserData;
class HeroAcademyUserData;
class HeroChallengeUserData;
class LateGiftsUserData;
class NewHeroEventUserData;
class RuneFlashSaleUserData;
class RunePackageUserData;
class ShopStaminaUserData;
class SpellFlashSaleUserData;
class SpellPackageUserData;
class StarterPackUserData;
class UpcomingHeroEventQuestUserData;
class UpcomingHeroEventUserData;
class UserOfferPurchaseData;
class ViralOnlineUserData;

// How the player stands in each event and offer.
struct UserEventData {
  UserEventData();
  ~UserEventData();

  bool IsAnyFlashSaleOpen() const;
  std::vector<BaseBundleData*> Offers();  // that end by themselves

  Part<CommunityEventUserData> communityEventUserData;
  Part<FirstPurchaseUserData> firstPurchase;
  Part<GloryRoadUserData> gloryRoadUser;
  Part<BattlePassUserData> battlePassUserData;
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
  Part<ViralOnlineUserData> viralOnlineUserData;
  Part<UserOfferPurchaseData> userOfferPurchaseData;
  Part<BingoEventUserData> bingoEventUserData;
  Part<EventIAPPoolUserData> eventIapPoolUserData;
  Part<EventExchangeUserData> eventExchangeUserData;
  Part<EventLuckyWheelUserData> eventLuckyWheelUserData;
  Part<UpcomingHeroEventUserData> upcomingHeroEventUserData;
  Part<UpcomingHeroEventQuestUserData> upcomingHeroEventQuestUserData;
  Part<NewHeroEventUserData> newHeroEventUserData;
  Part<Hero5BundleUserData> hero5BundleUserData;
  Part<EventSevenDaysUserData> eventSevenDaysUserData;
  Part<LateGiftsUserData> lateGifts;
};

}  // namespace Drevan
