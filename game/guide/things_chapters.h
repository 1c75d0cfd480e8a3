#pragma once

#include "game/guide/guide_chapter.h"
#include "game/kit/stat_rows.h"
#include "game/spells/spell_sheet.h"

// The chapters about runes and spells, which come in rarities and levels.
namespace Drevan {

// Turns through all rarities and levels of one thing.
class GuideItemChapter : public GuideChapter {
 public:
  Engine::Ref<Engine::Image> itemFrame, itemIcon, itemSign;
  Engine::Ref<Engine::Label> txtRuneName, txtLevel;
  std::vector<Engine::Ref<Engine::SceneObject>> goLightStars;
  Engine::Ref<Engine::Button> leftStarBtn, rightStarBtn, leftLevelBtn, rightLevelBtn;

  void OnCreate() override;

 protected:
  void ShowInfo(const GuideItem& item) override;
  virtual int MostLevels() const = 0;
  virtual void ShowLevel(const GuideItem& item, int level) = 0;

 private:
  void TurnRarity(int by);
  void TurnLevel(int by);
  GuideItem shown;
  int level = 1;
};
COMPONENT_OF(GuideItemChapter, GuideChapter, itemFrame, itemIcon, itemSign, txtRuneName, txtLevel, goLightStars,
             leftStarBtn, rightStarBtn, leftLevelBtn, rightLevelBtn)

class EncyRuneTabContainer : public GuideItemChapter {
 public:
  std::vector<Engine::Ref<EnhanceStatInfo>> listStatInfo;

 protected:
  std::vector<GuideItem> Kinds() const override;
  std::vector<GuideItem> Entries(int kind) const override;
  int MostLevels() const override { return 15; }
  void ShowLevel(const GuideItem& item, int level) override;
};
COMPONENT_OF(EncyRuneTabContainer, GuideItemChapter, listStatInfo)

class EncySpellTabContainer : public GuideItemChapter {
 public:
  std::vector<Engine::Ref<InfoSkillSpellController>> infoSkillSpell;  // cast, carried

 protected:
  std::vector<GuideItem> Kinds() const override;
  std::vector<GuideItem> Entries(int kind) const override;
  int MostLevels() const override { return 10; }
  void ShowLevel(const GuideItem& item, int level) override;
};
COMPONENT_OF(EncySpellTabContainer, GuideItemChapter, infoSkillSpell)

}  // namespace Drevan
