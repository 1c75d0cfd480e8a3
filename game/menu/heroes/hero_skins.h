#pragma once

#include "engine/widgets/scroll_view.h"
#include "game/core/ui/small_widgets.h"
#include "game/menu/heroes/hero_room.h"
#include "game/menu/heroes/outfits.h"
#include "game/screens/outfits.h"

namespace Drevan {

// One thing that an outfit adds.
class SkinStatItemUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> statName, statValue, totalStatValue;
  Engine::Ref<Engine::Image> statIcon;                            // on cards, in place of the name
  void SetStat(RPGStatType type, float value, float totalValue);  // without a total: 0
};
COMPONENT(SkinStatItemUI, statName, statValue, totalStatValue, statIcon)

// An outfit, what it adds, and the way to it.
class SkinItemUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> skinName, txtPrice, txtSalePrice, way;
  Engine::Ref<Engine::Button> infoButton, buyButton, goToUnlockButton, equipButton, unequipButton;
  Engine::Ref<Engine::Image> skinImage, frameImage, selectedImage, goSaleTag;
  Engine::Ref<Engine::Widget> activeStatContainer;
  Engine::Ref<Engine::SceneObject> watchAdsBtnParent;
  std::vector<Engine::Ref<Engine::Button>> watchAdsBtns;  // too early, try it, no more today, put it on, on
  Engine::Ref<TimeRemainUi> timeRemain;

  void SetData(const Skin::SkinItem& skin, const HeroCacheData& hero);
  void OnCreate() override;

 private:
  void ShowWay();
  void ShowTrial();

  const Skin::SkinItem* SkinItem = nullptr;
};
COMPONENT(SkinItemUI, skinName, txtPrice, txtSalePrice, way, infoButton, buyButton, goToUnlockButton, equipButton,
          unequipButton, skinImage, frameImage, selectedImage, goSaleTag, activeStatContainer, watchAdsBtnParent,
          watchAdsBtns, timeRemain)

// The last page of the hero room: the outfits of this hero.
class SkinTabController : public HeroRoomPage {
 public:
  Engine::Ref<Engine::Widget> skinUiContainer;
  Engine::Ref<Engine::Label> txtEmptyNoti;
  Engine::Ref<Engine::ScrollView> scroll;

  void ShowInfo(const HeroCacheData& hero, bool isRefresh) override;
};
COMPONENT(SkinTabController, skinUiContainer, txtEmptyNoti, scroll)

class SkinInfoWindowController : public AWindowController<SkinInfoWindowProperties> {
 public:
  Engine::Ref<Engine::Label> skinNameText, rarityText, descriptionText, price;
  Engine::Ref<Engine::Button> buyButton, equipButton, unequipButton;
  Engine::Ref<Engine::Image> skinImage, frameImage, skinInfoImage;
  Engine::Ref<Engine::Widget> statContainer;
  Engine::Ref<Engine::ScrollView> statScrollRect;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Repaint();
};
COMPONENT(SkinInfoWindowController, skinNameText, rarityText, descriptionText, price, buyButton, equipButton,
          unequipButton, skinImage, frameImage, skinInfoImage, statContainer, statScrollRect)

}  // namespace Drevan
