#pragma once

#include "engine/object/scenes.h"

namespace Drevan {

// What opens by itself when the player lands at home: one thing from one battle to the next, however many rooms he
// looks into meanwhile, and each as often as its record allows. All else stays due, also what has no screen yet.
class Promotions {
 public:
  void SetShown() { shownIn = Engine::Scenes::Root(); }
  // After every landing. False once something has opened.
  bool ShowPromotionWithoutCondition();
  // Only when nothing else had to be done there.
  void ShowPopupPromotion();
  bool TriggerOfferPackages();  // true when it opened nothing

 private:
  bool HasShown() const { return shownIn.Get(); }
  Engine::Ref<Engine::SceneObject> shownIn;  // the scene of the menus, gone when a battle begins
};

}  // namespace Drevan
