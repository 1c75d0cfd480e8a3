#pragma once

#include "engine/motion/skeleton.h"
#include "engine/widgets/controls.h"
#include "game/core/ui/back_key.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

struct GameDefeatWindowProperties {
  int modedId = 0, worldId = 0, stageId = 0;
};
SCREEN(game_defeat, GameDefeatWindowProperties)

// A lost stage: back into it, or to where one grows stronger.
class GameDefeatWindowController : public AWindowController<GameDefeatWindowProperties>,
                                   public Corvel::UIFramework::AnswersBackKey {
 public:
  Engine::Ref<Engine::Skeleton> skeletonGraphic;
  Engine::Ref<Engine::Button> btnHome, btnReplay, btnHero, btnUpgrade, btnShop;
  Engine::Ref<Engine::Label> txtTitle, txtStrengthen;

  void OnCreate() override;
  void OnBackKey() override { btnHome->Click(); }

 protected:
  void OnPropertiesSet() override;

 private:
  std::string Tip() const;
  void PlayAnimation();
};
COMPONENT(GameDefeatWindowController, skeletonGraphic, btnHome, btnReplay, btnHero, btnUpgrade, btnShop, txtTitle,
          txtStrengthen)

}  // namespace Drevan
