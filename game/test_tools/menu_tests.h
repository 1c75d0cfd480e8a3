#pragma once

#include "engine/widgets/drop_down.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"

// The testers' window in the menus: it changes the saved state.
namespace Drevan {

class CheatMapContainer final : public TabPage {
 public:
  void OnCreate() override;
};
COMPONENT(CheatMapContainer)
class CheatResourceContainer final : public TabPage {
 public:
  void OnCreate() override;
};
COMPONENT(CheatResourceContainer)
class CheatUserDataContainer final : public TabPage {
 public:
  Engine::Ref<Engine::DropDown> platformId;
  void OnCreate() override;
};
COMPONENT(CheatUserDataContainer, platformId)

class TabCheatUi final : public TabButton {};
COMPONENT_OF(TabCheatUi, TabButton)

class GameCheatWindowController final : public AWindowController<>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<TabsManager> _tabsManager;
  std::vector<Engine::Ref<TabContainer>> _tabContainers;

  void OnTabBarChanged(int indexActive) override { ShowPage(_tabContainers, indexActive); }

 protected:
  void OnPropertiesSet() override { _tabsManager->InitTabManager(this, _tabsManager->ActiveIndex()); }
};
COMPONENT(GameCheatWindowController, _tabsManager, _tabContainers)

}  // namespace Drevan
