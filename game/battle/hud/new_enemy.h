#pragma once

#include <deque>

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Somebody new is coming: each tap tells of one whom the player never met before.
class ButtonNewEnemyController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> btnNewEnemy;
  Engine::Ref<Engine::Label> title;

  void ShowButton(const std::vector<int>& listNewEnemies, bool folded = false);  // folded: without its words
  void HideButton();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnClick();
  void SetWide(bool wide);
  std::deque<int> newEnemyQueue;
  double shownAt = 0;
};
COMPONENT(ButtonNewEnemyController, btnNewEnemy, title)

struct NewEnemyWindowProperties {
  int enemyId = 0;
};
SCREEN(new_enemies_popup, NewEnemyWindowProperties)

// Who he is, and what helps against him. The battle waits.
class NewEnemyWindowController final : public AWindowController<NewEnemyWindowProperties> {
 public:
  Engine::Ref<Engine::Image> iconEnemy;
  Engine::Ref<Engine::Label> lbContent, lbTip, lbNameEnemy, txtArmor, txtResistance;  // what he resists, if he does

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(NewEnemyWindowController, iconEnemy, lbContent, lbTip, lbNameEnemy, txtArmor, txtResistance)

}  // namespace Drevan
