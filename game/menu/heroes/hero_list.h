#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/list_view.h"
#include "game/core/ui/badge_ui.h"

namespace Drevan {

// What the room has about a hero: a skill that can be improved, or only himself or an outfit to look at.
BadgeLook HeroNews(int heroId);
// New outfits; those of a hero who hasn't come yet can wait.
bool HasOutfitNews(int heroId);

// A face in the hero room's list.
class HeroItemController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconHero, iconNoti;
  Engine::Ref<Engine::Label> heroLevel;
  Engine::Ref<Engine::SceneObject> levelBadge, goCover, goLock, goFocus;

  void SetData(int heroId, bool isSelected);
};
COMPONENT(HeroItemController, iconHero, heroLevel, levelBadge, goCover, goLock, goFocus, iconNoti)

// All heroes there are: first those of the player. A tap is told to the room by its event.
class HeroListController : public Engine::Component {
 public:
  Engine::Ref<Engine::ListView> scroller;
  Engine::Ref<Engine::Label> txtNumbHeroUnlocked;
  Engine::Ref<Engine::Button> upButton, downButton;

  void SetHeroSelect(int heroId);  // and shows everything anew
  void Refresh();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void JumpTo(int index);

  std::vector<int> heroes;
  int selected = 0;
};
COMPONENT(HeroListController, scroller, txtNumbHeroUnlocked, upButton, downButton)

}  // namespace Drevan
