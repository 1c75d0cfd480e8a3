#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/data/shop.h"
#include "game/kit/small_widgets.h"
#include "game/screens/purchases.h"

namespace Drevan {

// More energy: for gems, which gets dearer for some hours, or for a show.
class PopupBuyStaminaController : public AWindowController<BuyStaminaWindowProperties> {
 public:
  Engine::Ref<Engine::Label> _txtTile, _buyByGemText, _buyByAdsText, _buyByGemTextValue, _buyByAdsTextValue,
      _AdsRemainText;
  Engine::Ref<TimeCountDownUi> _timer;
  Engine::Ref<Engine::Button> _btnClose, _btnBuyByGem, _btnBuyByAds;
  Engine::Ref<Engine::Image> _iconMoney;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  static const ShopStaminaDataBase& Row();
  static int Price();
  void Repaint();
  void ShowTimer();
  void BuyByGemClick();
  void BuyByAdsClick();
  void NoOnClick();
};
COMPONENT(PopupBuyStaminaController, _txtTile, _buyByGemText, _buyByAdsText, _buyByGemTextValue, _buyByAdsTextValue,
          _AdsRemainText, _timer, _btnClose, _btnBuyByGem, _btnBuyByAds, _iconMoney)

}  // namespace Drevan
