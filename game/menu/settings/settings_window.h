#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

NAMED_ENUM(TypeBtnSetting, Sound, Music, Shake, Notification, BatterySaver, Rate, None)

// A switch of the settings, wherever a screen has one.
class ButtonSetting : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  TypeBtnSetting typeBtnSetting = TypeBtnSetting::None;

  void OnCreate() override;
  void OnEnable() override { ShowState(); }

 private:
  bool* State() const;  // none for those that only lead somewhere
  void ShowState();
  void OnClick();
};
COMPONENT(ButtonSetting, icon, typeBtnSetting)

// How much the pictures may cost.
class GraphicPanel : public Engine::Component, public IUpdateTabBarChanged {
 public:
  Engine::Ref<TabsManager> tabsManager;

  void OnEnable() override;
  void OnTabBarChanged(int indexActive) override;

 private:
  int currQuality = -1;
};
COMPONENT(GraphicPanel, tabsManager)

// The switches and the panel do it all.
class SettingController : public AWindowController<> {};
COMPONENT(SettingController)

SCREEN(popup_setting)

}  // namespace Drevan
