#include "game/events/common/too_little.h"

#include "game/core/resource_type.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/ultilities.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

void TellTooLittle(int moneyType) {
  Open(ScreenIds::popup_notice,
       {.title = L::popup::notice_txt(),
        .content =
            L::popup::insufficient_resource(Ultilities::GetNameCurrency(moneyType)) + " " + L::popup::get_more_txt(),
        .popupType = PopupNoticeWindowProperties::TwoOption,
        .lbButtonYes = L::button::btn_ok(),
        .okOnClick =
            [moneyType] {
              Open(ScreenIds::shop_scene,
                   {.shopTabId = moneyType == MoneyType::Crystal ? ShopTabId::Crystal : ShopTabId::Gem});
            },
        .lbButtonNo = L::button::btn_no()});
}

}  // namespace Drevan
