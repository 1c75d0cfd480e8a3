#pragma once

#include "game/core/ui/tabs.h"
#include "game/data/ads.h"
#include "game/gacha/chest_opening.h"
#include "game/gacha/summoning.h"
#include "game/kit/small_widgets.h"

namespace Drevan {

// Opens a chest once or ten times, and says what that costs.
class ButtonSummonUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtLabelButton, txtLabelFree, txtLabelPrice;
  Engine::Ref<Engine::Image> imgMoneyType;
  Engine::Ref<Engine::Button> btn;
  Engine::Ref<Engine::SceneObject> panelPrice;

  void Show(int number, const Summoning::Payment& price);
  const Summoning::Payment& Shown() const { return shown; }

 private:
  Summoning::Payment shown;
};
COMPONENT(ButtonSummonUi, txtLabelButton, txtLabelFree, txtLabelPrice, imgMoneyType, btn, panelPrice)
class ButtonSummonRune : public ButtonSummonUi {};
COMPONENT_OF(ButtonSummonRune, ButtonSummonUi)
class ButtonSummonSpell : public ButtonSummonUi {};
COMPONENT_OF(ButtonSummonSpell, ButtonSummonUi)

// A wooden and a golden chest. Runes and spells each have such a page.
class ChestPage : public TabPage {
 public:
  Engine::Ref<Engine::Label> titleNormal, titlePremium, txtBtnWatchAds, txtBtnNormalWatchAds;
  Engine::Ref<TimeCountDownUi> timeCountdownNormal, timeCountdownPremium;
  Engine::Ref<ButtonSummonUi> btnSummonOneNormal, btnSummonTenNormal, btnSummonOnePremium, btnSummonTenPremium;
  Engine::Ref<Engine::Button> btnHelpNormal, btnHelpPremium, btnWatchAds, btnNormalWatchAds;
  Engine::Ref<ChestOpening> openingNormal, openingPremium;
  Engine::Ref<Engine::SceneObject> blockPanel;

  void OnCreate() override;
  void ShowContainer() override;

 protected:
  virtual ChestKind Kind() const = 0;

 private:
  Summoning Chest(SummonType type) const { return {Kind(), type}; }
  void RefreshUi();
  void RefreshNormal();
  void RefreshPremium();
  void SummonOnClick(ButtonSummonUi& button, SummonType type, int number);
  void WatchAdsOnClick(SummonType type);
  void Open(SummonType type, int number, const Summoning::Payment& payment, const std::string& placement = "");
  Engine::Routine Reveal(std::vector<Reward> rewards, bool showsSale);
  bool IsFull() const;
  static bool OfferRunes(const std::vector<Reward>& drawn);
  void ShowFlashSale() const;
};
COMPONENT(ChestPage, titleNormal, titlePremium, txtBtnWatchAds, txtBtnNormalWatchAds, timeCountdownNormal,
          timeCountdownPremium, btnSummonOneNormal, btnSummonTenNormal, btnSummonOnePremium, btnSummonTenPremium,
          btnHelpNormal, btnHelpPremium, btnWatchAds, btnNormalWatchAds, openingNormal, openingPremium, blockPanel)

class RuneContainer final : public ChestPage {
  ChestKind Kind() const override { return ChestKind::Rune; }
};
COMPONENT_OF(RuneContainer, ChestPage)
class SpellContainer final : public ChestPage {
  ChestKind Kind() const override { return ChestKind::Spell; }
};
COMPONENT_OF(SpellContainer, ChestPage)

}  // namespace Drevan
