#pragma once

#include "game/guide/guide_chapter.h"
#include "game/kit/stat_rows.h"

// The chapters about who and what stands on the map.
namespace Drevan {

// Enemies are dark until one was met; bosses also open with the stages before them.
class EncyEnemyTabContainer : public GuideChapter {
 public:
  Engine::Ref<Engine::Image> enemyAvatar;
  Engine::Ref<Engine::Label> txtEnemyName, txtEnemyDescription, txtModeEnemy;
  std::vector<Engine::Ref<Engine::Button>> btnsArrowControl;
  Engine::Ref<Engine::SceneObject> gotagEnemy;
  std::vector<Engine::Ref<ItemStatInfo>> lstInforFrame;

  void OnCreate() override;

 protected:
  std::vector<GuideItem> Entries(int kind) const override;
  void ShowInfo(const GuideItem& item) override;

 private:
  void ShowMode(int mode);
  int enemyId = 0, mode = 0;
};
COMPONENT_OF(EncyEnemyTabContainer, GuideChapter, enemyAvatar, txtEnemyName, txtEnemyDescription, txtModeEnemy,
             btnsArrowControl, gotagEnemy, lstInforFrame)

// Those of the second world are dark until it is open.
class EncyTowerTabContainer : public GuideChapter {
 public:
  Engine::Ref<Engine::Image> towerAvatar;
  Engine::Ref<Engine::Label> txtTowerName, txtTowerDescription;
  std::vector<Engine::Ref<ItemStatInfo>> lstInforFrame;

 protected:
  std::vector<GuideItem> Entries(int kind) const override;
  void ShowInfo(const GuideItem& item) override;
};
COMPONENT_OF(EncyTowerTabContainer, GuideChapter, towerAvatar, txtTowerName, txtTowerDescription, lstInforFrame)

}  // namespace Drevan
