#include "game/competitive/cup/cup_shop.h"

#include "engine/assets/assets.h"
#include "engine/events/events.h"
#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "game/competitive/cup/closed.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ports/online.h"
#include "game/core/text/localization.h"
#include "game/core/ui/shop_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/reward.h"
#include "game/kit/reward_cells.h"
#include "game/kit/reward_windows.h"
#include "game/localization_catalogue/currency_type.h"
#include "game/localization_catalogue/playable_mode.h"
#include "game/localization_catalogue/popup.h"
#include "game/online/cup_season.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_tournament_data.h"

namespace Drevan {

using namespace Engine;

// --- a thing

void ShopTournamentItemView::Repaint(const ShopTournamentItem& newItem) {
  item = newItem;
  priceText->SetText(std::to_string(item.price));
  remainText->SetText(IsOwned() ? L::popup::already_own_this_item_txt()
                                : Format("{0}{1}", L::popup::available_txt(), item.purchaseAvailable));
  Get<Widget>()->SetGrey(IsOwned() || item.purchaseAvailable < 1);
  CompareWithPurse();
  buyButton->onClick.Set(this, [this] { Buy(); });
  Paint();
}

void ShopTournamentItemView::OnEnable() {
  Events::Listen(GamePlayEvent::OnMoneyChange(ResourceType::Money, MoneyType::GrandMaster), this,
                 &ShopTournamentItemView::CompareWithPurse);
}

void ShopTournamentItemView::OnDisable() { Events::StopAll(this); }

void ShopTournamentItemView::CompareWithPurse() {
  buyButton->SetTooDear(!IsOwned() && User().GetMoney(MoneyType::GrandMaster) < item.price);
}

bool ShopTournamentItemView::IsOwned() const {
  const UserHeroData& heroes = UserHeroes();
  return item.item.type == ResourceType::Hero       ? heroes.CheckHeroUnlocked(item.item.id)
         : item.item.type == ResourceType::SkinHero ? heroes.CheckSkinUnlocked(item.item.id)
                                                    : false;
}

void ShopTournamentItemView::Buy() {
  UserData& user = User();
  if (IsOwned()) return PopupUtils::ShowToastNoti(L::popup::already_own_this_item_txt());
  if (user.GetMoney(MoneyType::GrandMaster) < item.price)
    return PopupUtils::ShowToastNoti(L::popup::insufficient_resource(L::currency_type::currency_4()));
  ShopTournamentItem left;
  if (!UserCup().shopUserData.Purchase(item.shopItemId, left))
    return PopupUtils::ShowToastNoti(L::popup::out_of_stock_txt());
  user.SubMoney(MoneyType::GrandMaster, item.price, "tournament_shop");
  Engine::Sound::Play(SoundConstant::PURCHASE);
  const std::vector<Reward> bought = item.item.id < 0 ? Reward::GenRewards({&item.item, 1}) : std::vector{item.item};
  Reward::AddToUserData(bought, "tournament_shop");
  ShowBought(bought, buyButton);
  Port<CloudSave>::Get().AutoSave(false);
  Report(bought);
  Repaint(left);
}

static void Log(const char* category, const std::vector<Reward>& bought) {
  for (const Reward& one : bought)
    Port<Analytics>::Get().LogResource(category, category, std::to_string(one.id), Format("{0}_{1}", category, one.id),
                                       1, 1, "tournament_shop", std::to_string(one.id), false);
}

void ShopTournamentUiItemHero::Paint() {
  icon->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_large_{0}", Goods().id)));
  nameText->SetText(Ultilities::GetNameHero(Goods().id));
}
void ShopTournamentUiItemHero::Report(const std::vector<Reward>& bought) const { Log("hero", bought); }

void ShopTournamentSkinItem::Paint() {
  icon->SetPicture(ResourceUtils::GetSpriteAtlas("hero_skin_avatars", Format("hero_skin_item_avatar_{0}", Goods().id)));
  nameText->SetText(Localization::Current().Get("skin", Format("skin_name_{0}", Goods().id)));
}
void ShopTournamentSkinItem::Report(const std::vector<Reward>& bought) const { Log("hero_skin", bought); }

void ShopTournamentUiItemSpecial::Paint() {
  const bool isRune = Goods().itemType == InventoryType::RandomSpecialRune;
  const std::string low = Ultilities::GetRarity(2), high = Ultilities::GetRarity(4);
  banner->SetPicture(
      ResourceUtils::GetSpriteAtlas("shop_icons", isRune ? "bg_banner_rare_rune" : "bg_banner_rare_spell"));
  nameText->SetText(isRune ? L::currency_type::random_rarity_rune() : L::currency_type::random_rarity_spell());
  desText->SetText(isRune ? L::currency_type::inventory_random_rune_item(Goods().number, low, high)
                          : L::currency_type::inventory_random_spell_item(Goods().number, low, high));
}

void ShopTournamentUIItem::Paint() { ReplaceRewardCell(Goods(), *root); }

// --- the shelf

void ShopTournamentContainer::ShowContainer() {
  Ultilities::GetBanInfo();
  Object().SetActive(true);
  Repaint();
}

// Whoever has only just connected waits here for the season's goods, and for its end.
void ShopTournamentContainer::OnEnable() {
  for (const EventName& name : {GamePlayEvent::OnChangeHeroBuffTournament, GamePlayEvent::OnGetAllDataFromServer})
    Events::Listen(name, this, &ShopTournamentContainer::Repaint);
}

void ShopTournamentContainer::OnDisable() { Events::StopAll(this); }

void ShopTournamentContainer::Repaint() {
  panelItem->DestroyChildren();
  std::vector<ShopTournamentItem> items = UserCup().shopUserData.items;
  emptyHint->SetActive(items.empty());
  const auto place = [](const ShopTournamentItem& one) {
    return one.item.type == ResourceType::Hero ? 0 : one.item.type == ResourceType::SkinHero ? 1 : 2;
  };
  std::ranges::stable_sort(items, {}, place);
  std::vector<ShopTournamentItem> small;
  for (ShopTournamentItem& one : items) {
    const bool isSurprise =
        one.item.type == ResourceType::Inventory && (one.item.itemType == InventoryType::RandomSpecialSpell ||
                                                     one.item.itemType == InventoryType::RandomSpecialRune);
    if (one.item.type == ResourceType::Hero && one.item.id < 1) one.item.id = 1004;
    const char* card = place(one) == 0   ? "cup_card_hero"
                       : place(one) == 1 ? "cup_card_outfit"
                       : isSurprise      ? "cup_card_surprise"
                                         : nullptr;
    if (!card) {
      small.push_back(one);
      continue;
    }
    Pool::Spawn(Assets::GetTemplate(card), panelItem.Get())
        .GetInChildren<ShopTournamentItemView>(Search::All)
        ->Repaint(one);
  }
  if (!small.empty())
    Pool::Spawn(Assets::GetTemplate("cup_card_group"), panelItem.Get())
        .Child("items")
        ->Get<Widget>()
        ->Show(small, [](ShopTournamentUIItem& cell, const ShopTournamentItem& one) { cell.Repaint(one); });

  const bool isKnown = UserCup().endTime > 0;
  timeCountDownUi->Object().SetActive(isKnown);
  timeCountDownUi->SetTitle(L::popup::reset_in_txt());
  if (isKnown)
    timeCountDownUi->SetData(UserCup().GetTimeRemainSeason(), TimeRemainUi::TimeRemainFormatType::Ddhhmmss,
                             [this] { HandleOnEnd(); });
}

void ShopTournamentContainer::HandleOnEnd() {
  CupSeason::End();
  Screens().CloseAllPopup(false);
  CloseToHome(ScreenIds::shop_scene);
  TellCupIsClosed();
}

}  // namespace Drevan
