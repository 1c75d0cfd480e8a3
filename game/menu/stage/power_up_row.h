#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/list_view.h"

// Power-ups to take along. There are none yet: every touch says that they are still to come.
namespace Drevan::CampaignInfo::PowerUpSelect {

class PowerUpBarCellView : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buttonPowerUp;
  Engine::Ref<Engine::Label> txtQuantity;
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::SceneObject> powerUp, powerUpLock, powerUpConfirm;

  void OnCreate() override;
};
COMPONENT(PowerUpBarCellView, buttonPowerUp, txtQuantity, icon, powerUp, powerUpLock, powerUpConfirm)

class PowerUpBarController : public Engine::Component {
 public:
  Engine::Ref<Engine::ListView> hScroller;

  bool IsEmpty() const { return powerUps.empty(); }
  void OnStart() override {
    hScroller->Show(powerUps, [](PowerUpBarCellView&, int) {});
  }

 private:
  std::vector<int> powerUps;
};
COMPONENT(PowerUpBarController, hScroller)

class PowerUpSelectedView : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Label> txtNumber;

  void SetInfo(int id, int quantity);  // -1: empty
};
COMPONENT(PowerUpSelectedView, icon, txtNumber)

class PowerUpSelectedController : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> root;
  Engine::Ref<Engine::Button> buttonPowerUp;

  void OnCreate() override;
};
COMPONENT(PowerUpSelectedController, root, buttonPowerUp)

}  // namespace Drevan::CampaignInfo::PowerUpSelect
