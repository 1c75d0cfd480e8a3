#include "game/core/utilities/popup_utils.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/text/tongue.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/shop_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

void PopupUtils::ShowToastNoti(const std::string& content) { Engine::Events::Emit(GamePlayEvent::ShortNoti, content); }

void PopupUtils::GoToShop(int moneyType) {
  UIFrame& frame = Screens();
  const ShopTabId tab = moneyType == MoneyType::Diamond ? ShopTabId::Gem : ShopTabId::Crystal;
  if (frame.GetCurrentScreenId() == ScreenIds::shop_scene)
    return Engine::Events::Emit(GamePlayEvent::OnFocusTabShop, int(tab));
  Open(ScreenIds::shop_scene, {.shopTabId = tab});
}

static void OfferShop(const std::string& title, const std::string& question, int moneyType) {
  Open(ScreenIds::popup_notice, {.title = title,
                                 .content = question,
                                 .popupType = PopupNoticeWindowProperties::TwoOption,
                                 .lbButtonYes = L::button::btn_ok(),
                                 .okOnClick = [moneyType] { PopupUtils::GoToShop(moneyType); },
                                 .lbButtonNo = L::button::btn_no()});
}

void PopupUtils::ShowPopupSuggestBuyResource(int moneyType) {
  OfferShop(L::popup::notice_txt(), L::popup::go_to_shop_question_txt(Ultilities::GetNameCurrency(moneyType)),
            moneyType);
}

void PopupUtils::ShowPopupNotEnough(int moneyType) {
  OfferShop(L::popup::notice_txt(),
            Joined(L::popup::insufficient_resource(Ultilities::GetNameCurrency(moneyType)), L::popup::get_more_txt()),
            moneyType);
}

}  // namespace Drevan
