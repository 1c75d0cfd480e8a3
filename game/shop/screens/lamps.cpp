#include "game/shop/screens/lamps.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/text/localization.h"
#include "game/core/utilities/popup_utils.h"
#include "game/data/game_container.h"
#include "game/data/reward_popups.h"
#include "game/data/shop.h"
#include "game/data/tables.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_defense_data.h"

namespace Drevan {

static const ShopDFSPItemData& RowOf(int lamp) { return ShopTable<ShopDFSPData>().GetShopDFSPItemData(lamp); }

void ShopDefensiveBuffItemUi::OnCreate() {
  buyButton->onClick.Add(this, [this] { OnBuyClick(); });
}

void ShopDefensiveBuffItemUi::Repaint() {
  Localization& texts = Localization::Current();
  titleText->SetText(texts.Get("playable_mode", Format("defensive_point_name_{0}", defensivePointId)));
  desText->SetText(texts.Get("playable_mode", Format("defensive_point_skill_{0}", defensivePointId)));
  const ShopDFSPItemData& row = RowOf(defensivePointId);
  const bool isOwned = UserLamp().CheckDefensePointUnlocked(defensivePointId);
  priceText->SetText(std::to_string(row.price));
  priceGroup->SetActive(!isOwned);
  purchasedText->SetText(row.price < 1 ? L::popup::owned_txt() : L::popup::purchased_txt());
  purchasedText->Object().SetActive(isOwned);
  buyButton->SetInteractable(!isOwned);
  buyButton->SetTooDear(!isOwned && User().GetMoney(row.moneyType) < row.price);
}

void ShopDefensiveBuffItemUi::OnBuyClick() {
  UserData& user = User();
  const ShopDFSPItemData& row = RowOf(defensivePointId);
  if (user.userHeroDefenseData->CheckDefensePointUnlocked(defensivePointId)) return Repaint();
  if (user.GetMoney(row.moneyType) < row.price) return PopupUtils::ShowPopupNotEnough(row.moneyType);
  user.SubMoney(row.moneyType, row.price, "shop");
  Engine::Sound::Play(SoundConstant::PURCHASE);
  user.userHeroDefenseData->UnlockDefensePoint(defensivePointId);
  PopupUtils::ShowMultipleReward({Reward::CreateInventory(ResourceType::DFSP, -1, defensivePointId, 1)});
  Repaint();
}

void ShopDefensiveBuffContainer::OnCreate() {
  Engine::Events::Listen(GamePlayEvent::OnMoneyChange(ResourceType::Money, MoneyType::Crystal), this,
                         &ShopDefensiveBuffContainer::Repaint);
}

void ShopDefensiveBuffContainer::ShowContainer() {
  Object().SetActive(true);
  Repaint();
}

void ShopDefensiveBuffContainer::Repaint() {
  if (!Object().IsSwitchedOn()) return;
  for (const auto& lamp : lamps) lamp->Repaint();
}

}  // namespace Drevan
