#include "game/menu/stage/power_up_row.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/common.h"
#include "game/menu/stage/stage_host.h"

namespace Drevan::CampaignInfo::PowerUpSelect {

using namespace Engine;

void PowerUpBarCellView::OnCreate() {
  txtQuantity->SetText("");
  buttonPowerUp->onClick.Add(this, [] { PopupUtils::ShowToastNoti(L::common::coming_soon()); });
}

void PowerUpSelectedView::SetInfo(int id, int quantity) {
  icon->Object().SetActive(id >= 0);
  if (id < 0) return;
  icon->SetPicture(ResourceUtils::GetSpriteAtlas("power_up", std::to_string(id)));
  txtNumber->SetText(std::to_string(quantity));
}

void PowerUpSelectedController::OnCreate() {
  for (PowerUpSelectedView* slot : root->GetAllInChildren<PowerUpSelectedView>(Search::All)) slot->SetInfo(-1, 0);
  buttonPowerUp->onClick.Add(this, [this] {
    PopupUtils::ShowToastNoti(L::common::coming_soon());
    StageHost::Of(*this).OnClickPowerUpSelected();
  });
}

}  // namespace Drevan::CampaignInfo::PowerUpSelect
