#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/menu/towers/lessons.h"
#include "game/screens/rooms.h"

namespace Drevan {

// One lesson on the blackboard.
class TowerSkillUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> activeIcon, activeFrame, selectedFrame, inactiveFrame, connectedLine;
  Engine::Ref<Engine::SceneObject> activeIngredient, inactiveIngredient;
  Engine::Ref<Engine::Label> priceLit, priceGrey;
  TowerSkillItem lesson;  // that it shows

  void Repaint(const TowerSkillItem& shown, int learned, bool isSelected, bool isLast);
};
COMPONENT(TowerSkillUI, activeIcon, activeFrame, selectedFrame, inactiveFrame, connectedLine, activeIngredient,
          inactiveIngredient, priceLit, priceGrey)

// The chosen lesson, and what it costs.
class TowerSkillInfoUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> skillTitle, skillInfo, ingredientQuantity, noticeTxt, starText;
  Engine::Ref<Engine::Image> ingredientIcon, ingredientIcon2, selectedIcon;
  Engine::Ref<Engine::SceneObject> upgradeBtn, detailPanel;
  Engine::Ref<Engine::Button> btnUpgrade, closeDetail;

  void Repaint(const TowerSkillItem& lesson);
  void OnCreate() override;
};
COMPONENT(TowerSkillInfoUI, skillTitle, skillInfo, ingredientQuantity, noticeTxt, starText, ingredientIcon,
          ingredientIcon2, selectedIcon, upgradeBtn, detailPanel, btnUpgrade, closeDetail)

// The tower school: what the towers of this world can learn for good, a row of lessons for each.
class TowerUpgradeWindowController : public AWindowController<TowerUpgradeWindowProperties> {
 public:
  Engine::Ref<Engine::Button> btnClose, btnInfo, btnReset;
  Engine::Ref<Engine::SceneObject> btnResetDisable;
  Engine::Ref<TowerSkillInfoUI> infoUi;
  std::vector<Engine::Ref<TowerSkillUI>> tower2001s, tower2002s, tower2003s, tower2004s;  // by row
  std::vector<Engine::Ref<Engine::Image>> towerImages;

  // Kept until the program ends.
  static inline TowerSkillItem CurrentSkillSelected;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Initialize();
  void OnUpgradeClick();
  void OnResetClick();
  void BeginAnew();  // with the first lesson
  void AfterChange();
};
COMPONENT(TowerUpgradeWindowController, btnClose, btnInfo, btnReset, btnResetDisable, infoUi, tower2001s, tower2002s,
          tower2003s, tower2004s, towerImages)

}  // namespace Drevan
