#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/screens/towers.h"

namespace Drevan {

struct BuildingInfoContent;

class ItemTowerUnlockUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconTower;
  Engine::Ref<Engine::Button> buttonClick;
};
COMPONENT(ItemTowerUnlockUi, iconTower, buttonClick)

// Tells about a tower that was tapped. A touch beside it closes it.
class UnlockInfoPopup : public Engine::Component {
 public:
  Engine::Ref<Engine::Widget> bgr;
  Engine::Ref<Engine::Image> iconTower, iconDamage;
  Engine::Ref<Engine::Label> txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType;

  void SetInfo(float across, const BuildingInfoContent& content, Engine::Picture icon);
  void OnUpdate() override;
};
COMPONENT(UnlockInfoPopup, bgr, iconTower, iconDamage, txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType)

// Towers can do more from this stage on.
class PopupTowerUnlockWindow : public AWindowController<PopupTowerUnlockProperty> {
 public:
  Engine::Ref<Engine::Label> title, notice;
  Engine::Ref<Engine::Button> btnOk;
  Engine::Ref<Engine::Widget> parentTower;
  Engine::Ref<UnlockInfoPopup> _unlockInfoPopup;

  Engine::Button* BtnOk() const { return btnOk.Get(); }

 protected:
  void OnPropertiesSet() override;

 private:
  void ItemClick(int towerId, float across);
};
COMPONENT(PopupTowerUnlockWindow, title, notice, btnOk, parentTower, _unlockInfoPopup)

}  // namespace Drevan
