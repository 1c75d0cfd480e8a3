#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/shop_properties.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// One shelf's tab.
class ShopTabController : public TabButton {
 public:
  Engine::Ref<Engine::Image> imgSymbol;
};
COMPONENT_OF(ShopTabController, TabButton, imgSymbol)

// The shop: shelves behind tabs, in the order of ShopTabId.
class ShopWindowController : public AWindowController<ShopWindowProperties>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Label> titleShop;
  Engine::Ref<Engine::Button> btnClose;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;
  Engine::Ref<Engine::Widget> glowdust, laurels;  // one at a time: what the shelf costs

  void OnCreate() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void OnPropertiesSet() override;

 private:
  bool HasShelf(int tab) const;
  bool Enter(int tab) const;  // or says why not
  void Select(int tab);

  int currTabId = int(ShopTabId::Gem);
};
COMPONENT(ShopWindowController, titleShop, btnClose, tabsManager, tabContainers, glowdust, laurels)

}  // namespace Drevan
