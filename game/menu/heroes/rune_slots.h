#pragma once

#include <functional>

#include "engine/widgets/controls.h"

namespace Drevan {

struct HeroItem;

// One of the runes that a hero wears, or the place for it.
class SlotRuneController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconSymbolRune, iconRune;
  Engine::Ref<Engine::SceneObject> runePanel, lockPanel, iconLock, iconUnlock;
  std::vector<Engine::Ref<Engine::SceneObject>> vfxSetRune;  // for sets of 2, 4 and 6
  Engine::Ref<Engine::Button> button;

  int RuneId() const { return runeId; }
  void InitData(int slotId, int heroId, std::function<void()> onEmpty);

  void OnCreate() override;

 private:
  void RuneClick();

  int heroSelected = 0;
  int runeId = -1;  // none
  std::function<void()> onClick;
};
COMPONENT(SlotRuneController, iconSymbolRune, iconRune, runePanel, lockPanel, iconLock, iconUnlock, vfxSetRune, button)

class HeroRuneInfoController : public Engine::Component {
 public:
  std::vector<Engine::Ref<SlotRuneController>> listSlotRunes;
  void ShowInfoRune(int heroId, const std::function<void()>& slotClick);
};
COMPONENT(HeroRuneInfoController, listSlotRunes)

}  // namespace Drevan
