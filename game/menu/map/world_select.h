#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// One of the worlds to choose from.
class ChangeWorldPageView : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> worldTitle, silverStarText, goldStarText, discriptionText;
  Engine::Ref<Engine::Button> applyBtn, lockBtn;
  Engine::Ref<Engine::SceneObject> goLightWorldMap;
  int pageID = 0;

  void Innit(int indexWorld, bool isOpen);

  void OnCreate() override;

 private:
  void SetTextLocalize(int indexWorld);
  void SetStar(int indexWorld);
  void SetOpenWorld(bool isOpen);
  void OnEnterBtn() const;
  static void OnLockBtn();
};
COMPONENT(ChangeWorldPageView, worldTitle, silverStarText, goldStarText, discriptionText, applyBtn, lockBtn,
          goLightWorldMap)

class ChangeWorldsWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> backBtn;
  Engine::Ref<ChangeWorldPageView> page1, page2;

  static void OnClose();

  void OnCreate() override;
  void OnEnable() override;
};
COMPONENT(ChangeWorldsWindowController, backBtn, page1, page2)

SCREEN(change_world)

}  // namespace Drevan
