#pragma once

#include "engine/widgets/text_field.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

class GameChangeNameController : public AWindowController<> {
 public:
  Engine::Ref<Engine::TextField> inputNewName;
  Engine::Ref<Engine::Button> btnConfirm;
  Engine::Ref<Engine::SceneObject> btnConfirmDisable;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Confirm();
};
COMPONENT(GameChangeNameController, inputNewName, btnConfirm, btnConfirmDisable)

class ItemAvatarController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconAvatar;
  Engine::Ref<Engine::SceneObject> focus;
  Engine::Ref<Engine::Button> button;
};
COMPONENT(ItemAvatarController, iconAvatar, focus, button)

// One picture for each hero that there is.
class AvatarContainerController : public TabPage {
 public:
  Engine::Ref<Engine::Widget> container;
  std::function<void(int)> onChosen;

  void ShowContainer() override;

 private:
  void Show(int chosen);
};
COMPONENT(AvatarContainerController, container)

class CountryContainerController : public TabPage {};
COMPONENT(CountryContainerController)

class TabChangeAvatar : public TabButton {};
COMPONENT_OF(TabChangeAvatar, TabButton)

class AvatarSelectionController : public AWindowController<>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Image> iconAvatar;
  Engine::Ref<Engine::Label> txtUsed;
  Engine::Ref<Engine::Button> btnApply;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;  // pictures, countries

  void OnTabBarChanged(int indexActive) override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Preview(int avatarId);
  int currAvatar = 0;
};
COMPONENT(AvatarSelectionController, iconAvatar, txtUsed, btnApply, tabsManager, tabContainers)

SCREEN(popup_change_avatar)
SCREEN(popup_change_name)

}  // namespace Drevan
