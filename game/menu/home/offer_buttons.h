#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/small_widgets.h"

namespace Drevan {

class UserOfferPurchaseDataItem;

// An offer or event that runs just now, with the time it stays.
class SalebundleButtonUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> title;
  Engine::Ref<TimeRemainUi> timeRemain;
  Engine::Ref<Engine::Button> btn;
};
COMPONENT(SalebundleButtonUi, title, timeRemain, btn)

// Shows those whose data says so and whose screen is there.
class SaleBundleManager : public Engine::Component {
 public:
  using Slot = Engine::Ref<SalebundleButtonUi>;
  Slot buyNowPack, buyNowNewPack, heroAcademy, runePackage, hero4Bundle, hero4ResourceFlashSale, runeFlashSale,
      spellFlashSale, spellPackageSale, newHeroEvent, hero5Bundle, battlePass, viralOnline, upcomingHero;

  void CheckStatusBundle();

  void OnCreate() override;
  void OnEnable() override { CheckStatusBundle(); }
};
COMPONENT(SaleBundleManager, buyNowPack, buyNowNewPack, heroAcademy, runePackage, hero4Bundle, hero4ResourceFlashSale,
          runeFlashSale, spellFlashSale, spellPackageSale, newHeroEvent, hero5Bundle, battlePass, viralOnline,
          upcomingHero)

class OfferPackageButtonUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> title;
  Engine::Ref<TimeRemainUi> timeRemain;
  Engine::Ref<Engine::Button> btn;
  Engine::Ref<Engine::Image> icon;

  void InitData(const UserOfferPurchaseDataItem& item);
};
COMPONENT(OfferPackageButtonUi, title, timeRemain, btn, icon)

// A button for each package that is open for this player.
void DisplayOfferPackagesButtons(Engine::Widget& root);

}  // namespace Drevan
