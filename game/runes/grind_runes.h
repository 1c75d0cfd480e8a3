#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/core/ui/screen_controller.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

struct RuneItem;

// Runes become the sand that others are improved with.
struct GrindRunes {
  using Runes = std::vector<std::shared_ptr<RuneItem>>;

  static int SandFrom(const Runes& runes);
  // Shows what they give. `done` runs once they are gone, not if the player thinks better of it.
  static void Ask(const Runes& runes, const std::string& title, const std::string& question,
                  std::function<void()> done);
};

struct DismantlePromptProperties {
  std::string title, content;
  int totalExp = 0;
  std::function<void(bool afterShow)> grind;  // a show brings more
};
SCREEN(popup_notice_dismantle, DismantlePromptProperties)

class DismantlePromptWindowController : public AWindowController<DismantlePromptProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent, txtWatchAds;
  Engine::Ref<Engine::Button> btnYes, btnWatchAds;
  Engine::Ref<Engine::SceneObject> rewardContainer;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Answer(bool afterShow);
  std::optional<GridReward> gridReward;
};
COMPONENT(DismantlePromptWindowController, txtTile, txtContent, txtWatchAds, btnYes, btnWatchAds, rewardContainer)

}  // namespace Drevan
