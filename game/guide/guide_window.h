#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/guide/guide_chapter.h"
#include "game/screens/rooms.h"

namespace Drevan {

// A chapter in the table of contents.
class EncyMainButton : public Engine::Component {
 public:
  int _tabIndex = 0;
};
COMPONENT(EncyMainButton, _tabIndex)

// The Field Guide: a book about all that the game has, open at its table of contents.
class EncyclopediaWindowController : public AWindowController<EncyclopediaWindowProperties>,
                                     public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Button> backButton;
  Engine::Ref<TabsManager> tabsManager;
  Engine::Ref<Engine::SceneObject> goMainPage;
  std::vector<Engine::Ref<GuideChapter>> tabContainers;

  void OnTabBarChanged(int indexActive) override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void GoBack();
};
COMPONENT(EncyclopediaWindowController, backButton, tabsManager, goMainPage, tabContainers)

}  // namespace Drevan
