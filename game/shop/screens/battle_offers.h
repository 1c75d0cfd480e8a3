#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"

// What a campaign's battle offers for a show. Each stands in the battle's window and decides by itself when it is seen.
namespace Drevan {

// One more hero, when the battle turns bad. Closed, it leaves a small button behind. It is kept at most once a battle.
class CallHeroButton final : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> openPopupButton, closeButton, openButton;
  Engine::Ref<Engine::Widget> callIN;
  Engine::Ref<Engine::SceneObject> blockPanel;

  void ActiveButton();
  void DeActiveButton(bool notOpenButton);
  static void CallHero();  // one who isn't there yet

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void CheckCallHero();
  void ConfirmCallHero();
  Engine::Routine ShowSmallButton();
};
COMPONENT(CallHeroButton, openPopupButton, closeButton, openButton, callIN, blockPanel)

// Gold to begin with, until the first wave is called.
class GoldAdsButton final : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> button;
  Engine::Ref<Engine::SceneObject> blockPanel;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Engine::Routine PayGold();
};
COMPONENT(GoldAdsButton, button, blockPanel)

}  // namespace Drevan
