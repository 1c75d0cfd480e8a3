#include "game/events/casimir.h"

#include "engine/events/events.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/hero_events.h"
#include "game/data/reward_popups.h"
#include "game/data/tables.h"
#include "game/localization_catalogue/game_event.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_shop_data.h"
#include "game/quests/event_books.h"
#include "game/quests/quest_manager.h"
#include "game/screens/notices.h"
#include "game/shop/pocket_money.h"
#include "game/shop/product_effects.h"
#include "game/shop/products_manager.h"
#include "game/shop/shop_service.h"

namespace Drevan {

namespace {

constexpr int casimir = 1006;
constexpr std::size_t bags = 2;  // where they begin in the table, after the bundles

NewHeroEventUserData& Morning() { return UserEvents().Get<NewHeroEventUserData>(); }

const ShopLitmitedItemData* Pack(std::size_t place) {
  const auto& packs = EventTable<NewHeroEventBundle>().shopLitmitItemDatas;
  return place < packs.size() ? &packs[place] : nullptr;
}

// How many of that bag the player has bought.
int* Bought(std::size_t bag) {
  int* const counts[] = {&Morning().numberBuyCrystalPack, &Morning().numberBuyRunePack, &Morning().numberBuySpellPack};
  return bag < std::size(counts) ? counts[bag] : nullptr;
}

void Buy(const ShopLitmitedItemData& pack, const Engine::Ref<TabContainer>& page) {
  ShopService::Instance()->BuyLimitedBundle(pack, [page](bool isBought, const std::vector<Reward>& gifts) {
    if (!isBought) return;
    PopupUtils::ShowReward(gifts);
    if (page && page->IsOn()) page->ShowContainer();
    Engine::Events::Emit(GamePlayEvent::OnUpdateSaleBundle);
  });
}

void SetPrice(const ShopLitmitedItemData& pack, std::initializer_list<const Engine::Ref<Engine::Button>*> buttons) {
  for (const auto* button : buttons) {
    (*button)->GetLabel()->SetText(ProductsManager::PriceLabel(pack.productId, pack.price));
    PocketMoney::Sell(**button, pack.productId);
  }
}

void ExplainRules() {
  Open(ScreenIds::popup_info, {.title = L::popup::notice_txt(), .content = L::game_event::hero_mission_rule()});
}

}  // namespace

void AddCasimirProducts() {
  for (std::size_t bag = 0; Pack(bags + bag); bag++)
    ProductEffects::Add(Pack(bags + bag)->productId, [bag](auto&) {
      if (int* count = Bought(bag)) ++*count;
    });
}

std::int64_t NewHeroWindowController::SecondsLeft() const { return std::max<std::int64_t>(Morning().TimeRemain(), 0); }

void NewHeroBundleContainer::OnCreate() {
  btnBuyPack1->onClick.Add(this, [this] { BuyClick(0); });
  btnBuyPack2->onClick.Add(this, [this] { BuyClick(1); });
  for (const auto& button : {btnBuyPack1Disable, btnBuyPack2Disable})
    button->onClick.Add(this, [] { PopupUtils::ShowToastNoti(L::popup::already_own_this_hero_txt()); });
}

void NewHeroBundleContainer::ShowContainer() {
  Object().SetActive(true);
  if (!Pack(1)) return;
  txtLevel->SetText(L::game_event::hero_bundle_level_tag_txt(15));
  SetPrice(*Pack(0), {&btnBuyPack1, &btnBuyPack1Disable});
  SetPrice(*Pack(1), {&btnBuyPack2, &btnBuyPack2Disable});
  const bool isOwned = UserHeroes().CheckHeroUnlocked(casimir);
  for (const auto& button : {btnBuyPack1, btnBuyPack2}) button->Object().SetActive(!isOwned);
  for (const auto& button : {btnBuyPack1Disable, btnBuyPack2Disable}) button->Object().SetActive(isOwned);
  if (!gifts) gifts.emplace(*parentRewardBonus);
  gifts->ReturnPool();
  gifts->SetData(Pack(1)->rewards);
}

void NewHeroBundleContainer::BuyClick(std::size_t index) {
  const ShopLitmitedItemData* pack = Pack(index);
  if (pack && !User().userShopData->CheckPackNonconsumePurchased(pack->productId)) Buy(*pack, this);
}

void PanelItemBackpackUi::OnCreate() {
  btnBuyPackDisable->onClick.Add(this, [] { PopupUtils::ShowToastNoti(L::popup::already_own_this_pack_txt()); });
}

void PanelItemBackpackUi::InitData(std::size_t index) {
  const ShopLitmitedItemData* pack = Pack(bags + index);
  Object().SetActive(pack);
  if (!pack) return;
  const TextKey titles[] = {L::game_event::event_crystal_pack_txt, L::game_event::event_rune_pack_txt,
                            L::game_event::event_spell_pack_txt};
  const int* bought = Bought(index);
  const int left = std::max(pack->limit - (bought ? *bought : 0), 0);
  txtTitle->SetText(index < std::size(titles) ? titles[index]() : "");
  txtLimit->SetText(Format(left > 0 ? "{0} {1}/{2}" : "{0} <color='#ff2730'>{1}/{2}</color>", L::popup::limit_txt(),
                           left, pack->limit));
  SetPrice(*pack, {&btnBuyPack});
  btnBuyPack->Object().SetActive(left > 0);
  btnBuyPackDisable->Object().SetActive(left < 1);
  btnBuyPack->onClick.Set(this, [this, item = *pack] { Buy(item, Object().GetInParents<TabContainer>()); });
  if (!gifts) gifts.emplace(*parentRewardBonus);
  gifts->ReturnPool();
  gifts->SetData(pack->rewards);
}

void NewHeroBackpackContainer::OnCreate() { btnInfo->onClick.Add(this, ExplainRules); }

void NewHeroBackpackContainer::ShowContainer() {
  Object().SetActive(true);
  for (std::size_t i = 0; i < panelItemBackpackUis.size(); i++) panelItemBackpackUis[i]->InitData(i);
}

std::string ItemQuestNewHero::Title(const QuestItem& quest) const {
  using enum TargetType;
  using Ultilities::GetNameHero;
  namespace Text = L::game_event;
  auto named = [&](std::size_t place) { return place < quest.victim.size() ? quest.victim[place] : 0; };
  switch (quest.targetType) {
    case Complete3StarNormal:
      return Text::event_quest_pf5_txt(named(0) + 1);
    case Complete3StarNightmare:
      return Text::event_quest_pf5m_txt(named(0) + 1);
    case Hero:
      return Text::hero_required_formation(GetNameHero(named(0)));
    case Complete3StarNormalWithHero:
      return Text::event_quest_nhero_pf5_txt(named(0) + 1, GetNameHero(named(1)));
    case Complete3StarNightmareWithHero:
      return Text::event_quest_nhero_pf10m_txt(named(0) + 1, GetNameHero(named(1)));
    case UseSkillHero:
      return Text::event_quest_nhero_pf20m_txt(Ultilities::GetHeroSkillName(named(0), 0), GetNameHero(named(0)),
                                               NeedOf(quest));
    case UpgradeHero:
      return Text::event_quest_nhero_lv5_txt(GetNameHero(named(1)), named(0));
    case EquipRuneForHero:
      return Text::event_quest_nhero_rune_txt(GetNameHero(named(0)));
    case EquipSpellForHero:
      return Text::event_quest_nhero_spell_txt(GetNameHero(named(0)));
    default:
      return EventQuestRow::Title(quest);
  }
}

QuestItems NewHeroMissionContainer::Quests() const { return QuestManager::Instance().QuestsOf<NewHeroEventQuest>(); }
std::string NewHeroMissionContainer::Rules() const { return L::game_event::hero_mission_rule(); }

}  // namespace Drevan
