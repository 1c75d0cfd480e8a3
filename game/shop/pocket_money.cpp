#include "game/shop/pocket_money.h"

#include <cmath>

#include "engine/services/platform.h"
#include "engine/services/test_store.h"
#include "game/core/base/text_format.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"
#include "game/shop/products_manager.h"

namespace Drevan {

namespace {

constexpr const char* name = "store.purse";

int CentsOf(const Engine::StoreProduct& product) {
  const ShopItemData* item = ProductsManager::GetItemShopById(product.id);
  return item ? int(std::lround(item->price * 100)) : 0;
}

void Ask(const Engine::StoreProduct& product, const std::function<void(bool)>& answer) {
  UIFrame* frame = UIFrame::Instance();
  if (!frame || !UIFrame::HasScreen(ScreenIds::popup_notice)) return answer(true);
  const int price = CentsOf(product);
  const auto dollars = [](int cents) { return Format("${0:n2}", float(cents) / 100); };
  const std::string cost = dollars(price), purse = dollars(PocketMoney::Cents());
  using Notice = PopupNoticeWindowProperties;
  Notice notice{L::popup::pocket_money_title(), L::popup::pocket_money_short(cost, purse), Notice::OneOption,
                L::button::btn_ok()};
  if (price <= PocketMoney::Cents())
    notice = {L::popup::pocket_money_title(),
              L::popup::pocket_money_question(cost, purse),
              Notice::TwoOption,
              L::button::btn_yes(),
              [answer] { answer(true); },
              L::button::btn_no()};
  frame->OpenWindow(ScreenIds::popup_notice, std::move(notice));
  // Closed in any other way it is a no. The yes comes right after the closing, so this waits for it.
  auto& closed = frame->FindWindow(ScreenIds::popup_notice)->OutTransitionFinished;
  auto id = std::make_shared<std::uint32_t>();
  *id = closed.Add([answer, id, &closed](auto&) {
    closed.Remove(*id);
    Engine::Platform::Current().mailbox.Post([answer] { answer(false); });
  });
}

}  // namespace

int PocketMoney::Cents() { return Engine::Platform::Current().preferences.Int(name); }

void PocketMoney::AddDay() { Engine::Platform::Current().preferences.Set(name, std::min(most, Cents() + aDay)); }

void PocketMoney::TeachStore() {
  auto* store = dynamic_cast<Engine::TestStore*>(Engine::Platform::Current().store.get());
  if (!store) return;
  store->ask = Ask;
  store->sold = [](const Engine::StoreProduct& product) {
    Engine::Platform::Current().preferences.Set(name, std::max(0, Cents() - CentsOf(product)));
  };
}

}  // namespace Drevan
