#pragma once

#include "engine/widgets/widget.h"

namespace Drevan {

class HeroBase;

// The selected hero's figures, at the upper edge of the battle's window.
class HeroInfoController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> avatarHero;
  Engine::Ref<Engine::Label> nameHero, tagHero, statHealth, statClass, statMeleeAtk, statRangeAtk, statArmor,
      statResist, statAtkSpeed, statMoveSpeed;

  // The one of the window that this widget is in. None when the app package lacks it.
  static HeroInfoController* Of(Engine::SceneObject& widget);

  // There is room for one hero: while another one is shown, it hides.
  void ShowInfo(const HeroBase& owner);
  void HideInfoPopup();

  void OnCreate() override;

 private:
  int shownId = 0;
};
COMPONENT(HeroInfoController, avatarHero, nameHero, tagHero, statHealth, statClass, statMeleeAtk, statRangeAtk,
          statArmor, statResist, statAtkSpeed, statMoveSpeed)

// As the player chose to see him: his own picture, or that of his outfit.
int HeroIconId(const HeroBase& hero);

}  // namespace Drevan
