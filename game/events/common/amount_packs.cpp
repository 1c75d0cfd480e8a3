#include "game/events/common/amount_packs.h"

#include "engine/events/events.h"
#include "game/data/reward_popups.h"
#include "game/shop/pocket_money.h"
#include "game/shop/products_manager.h"
#include "game/shop/shop_service.h"

namespace Drevan {

void AmountPack::Init(const ShopItemData& item, const EventName& bought) {
  txtQuantity->SetText(item.rewards.empty() ? "" : std::to_string(item.rewards.front().number));
  buyTxt->SetText(ProductsManager::PriceLabel(item));
  PocketMoney::Sell(*btnBuy, item.productId);
  btnBuy->onClick.Set(this, [item, &bought] {
    ShopService::Instance()->BuyPack(
        item,
        [&bought](bool isBought, const std::vector<Reward>& gifts) {
          if (!isBought) return;
          PopupUtils::ShowReward(gifts);
          Engine::Events::Emit(bought);
          Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
        },
        "shop");
  });
}

void AmountPacksWindow::OnPropertiesSet() {
  const std::vector<ShopItemData> products = Products();
  for (std::size_t i = 0; i < packs.size(); i++) {
    packs[i]->Object().SetActive(i < products.size());
    if (i < products.size()) packs[i]->Init(products[i], Bought());
  }
}

}  // namespace Drevan
