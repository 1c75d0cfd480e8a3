#include "game/menu/home/badge_rules.h"

#include "engine/services/platform.h"
#include "game/core/game_config.h"
#include "game/core/ui/badge_ui.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/gacha.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/rows.h"
#include "game/data/shop.h"
#include "game/menu/heroes/hero_room.h"
#include "game/profile/account_data.h"
#include "game/profile/badge_flags.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/pass_tracks.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/feature_rules.h"
#include "game/profile/hero_item.h"
#include "game/profile/other_user_data.h"
#include "game/profile/subscription_user_data.h"
#include "game/profile/tables.h"
#include "game/profile/tower_upgrade_tool.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_hero_defense_data.h"
#include "game/profile/user_shop_data.h"
#include "game/profile/user_tournament_data.h"

namespace Drevan {

namespace {

using Unlocked = Spell::UnlockFeatureUtilities;

UserData& User() { return UserData::Instance(); }
const Engine::Preferences& Kept() { return Engine::Platform::Current().preferences; }

bool IsNewSpellWaiting() { return Kept().Int("first_open_spell", 1) > 0 || BadgeFlags::openNewSpell; }

BadgeLook HeroRoom() {
  if (std::ranges::any_of(GameContainer::Instance().GetHeroCollection().GetAllHeroes(), HasHeroNews))
    return {.dot = true};
  return {.dot = (Unlocked::IsSpellAvailable() && IsNewSpellWaiting()) ||
                 !User().otherUserData->listSpellCanUpgrades.empty()};
}

// Something on this shelf can still be had for a show today.
bool HasFreeGems() {
  return std::ranges::any_of(ShopTable<ShopGemData>().shopItemDatas, [](const ShopItemData& item) {
    return item.limitWatchAds > 0 && User().userShopData->CanWatchedAdProduct(item.productId, ShopTabId::Gem);
  });
}
bool HasFreeDust() {
  return std::ranges::any_of(ShopTable<ShopCrystalData>().shopCrystalItemDatas, [](const ShopCrystalItemData& item) {
    return item.limitWatchAds > 0 &&
           User().userShopData->CanWatchedAdProduct(std::to_string(item.id), ShopTabId::Crystal);
  });
}

bool IsMilkWaiting() {
  const SubscriptionUserData& milk = *User().subscriptionUserData;
  return milk._weekData.CanRewardDaily() || milk._monthData.CanRewardDaily();
}

bool IsSpellChestFree() {
  const OtherUserData& other = *User().otherUserData;
  const auto& premium = GameContainer::Instance().Get<GachaDataBase>().Get<GachaSpellPremium>().gachaSpellDataBases;
  return Unlocked::IsSpellAvailable() && (!other.GetTimeRemainNormalSpell() || !other.GetTimeRemainPremiumSpell()) &&
         other.curWatchedPremiumSpellAds < RowAt(premium, 0).limitWatchAds;
}
bool IsRuneChestFree() {
  const OtherUserData& other = *User().otherUserData;
  const auto* one =
      GameContainer::Instance().Get<GachaDataBase>().Get<GachaRuneData>().GetDataGacha(1, SummonType::Premium);
  return Unlocked::IsRuneAvailable() && (!other.GetTimeRemainNormalRune() || !other.GetTimeRemainPremiumRune()) &&
         one && other.curWatchedPremiumRuneAds < one->limitWatchAds;
}

BadgeLook Arena() {
  const UserTournamentData& cup = *User().tournamentData;
  const bool waits =
      cup.isFirstOpen || cup.isProcessingNewSeason || (!User().accountData->tokenId.empty() && !cup.isClaimedReward);
  return {.dot = cup.showUnlockPopup && waits, .lock = !cup.showUnlockPopup};
}

}  // namespace

void AddBadgeRules() {
  Badges::Add(BadgeType::HeroRoom, HeroRoom);
  Badges::Add(BadgeType::Shop, [] {
    return BadgeLook{.dot =
                         HasFreeGems() || HasFreeDust() || Kept().Int("number_tab_shop") != GameConfig::NumberTabShop};
  });
  Badges::Add(BadgeType::ShopGemTab, [] { return BadgeLook{.dot = HasFreeGems()}; });
  Badges::Add(BadgeType::ShopCrystalTab, [] { return BadgeLook{.dot = HasFreeDust()}; });
  Badges::Add(BadgeType::ShopSubscriptionTab, [] {
    return BadgeLook{.dot = SubscriptionUserData::IsUnlockSubscription() &&
                            (!User().subscriptionUserData->usedToOpen || IsMilkWaiting())};
  });
  Badges::Add(BadgeType::MainMenuSubscriptionIcon, [] {
    return BadgeLook{.dot = !User().subscriptionUserData->usedToClickIconMainMenu || IsMilkWaiting()};
  });
  Badges::Add(BadgeType::Arena, Arena);
  Badges::Add(BadgeType::HeroDefense, [] {
    const UserHeroDefenseData& lamp = *User().userHeroDefenseData;
    return BadgeLook{.dot = lamp.isFirstOpen, .lock = !lamp.showFlowPopupOne};
  });
  Badges::Add(BadgeType::Campaign, [] {
    return BadgeLook{.dot = User().campaignData->HighestPassLevel() > 19 && !User().campaignData->isFirstOpen};
  });
  Badges::Add(BadgeType::Gacha, [] {
    return BadgeLook{.dot = IsSpellChestFree() || IsRuneChestFree(), .lock = !Unlocked::IsSpellAvailable()};
  });
  Badges::Add(BadgeType::GachaSpell, [] { return BadgeLook{.dot = IsSpellChestFree()}; });
  Badges::Add(BadgeType::GachaRune, [] { return BadgeLook{.dot = IsRuneChestFree()}; });
  Badges::Add(BadgeType::TabSpellHeroRoom, [] {
    const bool isOpen = Unlocked::IsSpellAvailable();
    return BadgeLook{.dot = isOpen && (IsNewSpellWaiting() || !User().otherUserData->listSpellCanUpgrades.empty() ||
                                       !Kept().Int("lock_spell_tab_click")),
                     .lock = !isOpen};
  });
  Badges::Add(BadgeType::TabRuneHeroRoom, [] { return BadgeLook{.lock = !Unlocked::IsRuneAvailable()}; });
  Badges::Add(BadgeType::TabSkinHeroRoom, [] {
    const auto* room =
        dynamic_cast<HeroRoomWindowController*>(UIFrame::Instance()->FindWindow(ScreenIds::hero_room_scene));
    return BadgeLook{.dot = room && HasOutfitNews(room->GetCurrentSelectedHeroId())};
  });
  Badges::Add(BadgeType::Upgrade, [] {
    return BadgeLook{.dot = TowerUpgradeTool::CanUpgrade(MoneyType::SliverStar) ||
                            TowerUpgradeTool::CanUpgrade(MoneyType::GoldStar)};
  });
}

}  // namespace Drevan
