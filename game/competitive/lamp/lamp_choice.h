#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/list_view.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// How a lamp is called and looks.
struct LampLook {
  static std::string Text(const char* what, int lampId);  // "name", "skill", "des"
  static Engine::Picture Card(int lampId);
  static Engine::Picture Icon(int lampId);
};

// The lobby's lamp for tonight.
class DefensivePointSelectedController final : public Engine::Component {
 public:
  static constexpr int DEFENSIVE_POINT_ID_DEFAULT = 8001, DEFENSIVE_POINT_ID_TRIAL = 8005;

  Engine::Ref<Engine::Button> changeBtn;
  Engine::Ref<Engine::Image> defensivePointAvatar;
  Engine::Ref<Engine::Label> txtNumbTrialTitle, txtNameDefensivePoint, txtDescDefensivePoint, txtStoryDefensivePoint;

  void ShowInfo();  // in place of a lamp that can't be had any more it takes another one
  void RefreshUi();

  void OnCreate() override;
};
COMPONENT(DefensivePointSelectedController, changeBtn, defensivePointAvatar, txtNumbTrialTitle, txtNameDefensivePoint,
          txtDescDefensivePoint, txtStoryDefensivePoint)

// A lamp in the list: the player's own, one to try, or a locked one.
class ItemDefensivePointController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconDFP, iconTick, iconLock;
  Engine::Ref<Engine::SceneObject> goTrial;
  Engine::Ref<Engine::Button> buttonDFP;
};
COMPONENT(ItemDefensivePointController, iconDFP, iconTick, iconLock, goTrial, buttonDFP)

class SelectDefendPointWindow final : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> txtNameDfp, txtDescDfp, txtTrialLeft;
  Engine::Ref<Engine::Image> iconDFP;
  Engine::Ref<Engine::ListView> defensivePointBar;
  Engine::Ref<Engine::Button> btnConfirm;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Show();
  void Tap(int lampId);
  int chosen = 0;
};
COMPONENT(SelectDefendPointWindow, txtNameDfp, txtDescDfp, txtTrialLeft, iconDFP, defensivePointBar, btnConfirm)

struct UnlockDefendPointProperty {
  int dfpUnlock = 8004;
};
SCREEN(popup_unlock_defend_point, UnlockDefendPointProperty)

// The way from a locked lamp to the shop.
class UnlockDefendPointWindow final : public AWindowController<UnlockDefendPointProperty> {
 public:
  Engine::Ref<Engine::Button> btnUnlock;
  Engine::Ref<Engine::Image> iconDFP;
  Engine::Ref<Engine::Label> txtNameDfp, txtDescDfp;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(UnlockDefendPointWindow, btnUnlock, iconDFP, txtNameDfp, txtDescDfp)

SCREEN(popup_select_defend_point)

}  // namespace Drevan
