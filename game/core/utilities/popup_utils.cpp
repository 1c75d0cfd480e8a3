#include "game/core/utilities/popup_utils.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

void PopupUtils::ShowToastNoti(const std::string& content) { Engine::Events::Emit(GamePlayEvent::ShortNoti, content); }

void PopupUtils::ShowPopupSuggestBuyResource(int moneyType) {
  auto goToShop = [tab = moneyType == MoneyType::Diamond ? ShopTabId::Gem : ShopTabId::Crystal] {
    UIFrame::Instance()->OpenWindow(ScreenIds::shop_scene, ShopWindowProperties(tab));
  };
  UIFrame::Instance()->OpenWindow(
      ScreenIds::popup_notice,
      PopupNoticeWindowProperties(
          ToUpper(L::popup::notice_txt()), L::popup::go_to_shop_question_txt(Ultilities::GetNameCurrency(moneyType)),
          PopupNoticeWindowProperties::TwoOption, L::button::btn_ok(), goToShop, L::button::btn_no()));
}

}  // namespace Drevan
