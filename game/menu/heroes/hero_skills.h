#pragma once

#include "game/menu/heroes/buy_hero.h"
#include "game/menu/heroes/hero_room.h"

namespace Drevan {

// With the values of all levels, that of this one bright.
std::string DescribeSkill(int heroId, int skill, int level);

// What a hero is good at.
class HeroClassesControl : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconClasses;
  Engine::Ref<Engine::Label> txtClasses;
  void InitClasses(HeroClasses classes);
};
COMPONENT(HeroClassesControl, iconClasses, txtClasses)

// A skill: the first tap chooses it, the next one improves it.
class ButtonSkillUpgradeController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconSkill;
  Engine::Ref<Engine::SceneObject> iconCover, focus, iconRedNoti, iconCanUpgrade, iconDisableUpgrade, panelCost;
  Engine::Ref<Engine::Label> txtCost, txtLevel;
  std::function<void()> onClick;

  void InitButton(int skill, const HeroItem& hero, bool isSelected);
  void Celebrate();

  void OnCreate() override;
};
COMPONENT(ButtonSkillUpgradeController, iconSkill, iconCover, focus, iconRedNoti, iconCanUpgrade, iconDisableUpgrade,
          panelCost, txtCost, txtLevel)

// The first page of the hero room: who he is, his level and his four skills. Glowdust raises the one, points that come
// with levels the others.
class HeroSkillContentController : public HeroRoomPage {
 public:
  Engine::Ref<Engine::Label> txtHeroTag, txtHeroName, txtHeroLevel, txtSkillPoint, txtExp, txtCostLevelUp,
      txtCostUnlock, txtCostUnlockByGameMoney, txtCostUnlockDisable, txtTitleDesc, txtDesc, txtLvlSkill;
  Engine::Ref<Engine::Image> fillExp;
  Engine::Ref<BuyHeroButton> btnUnlock;
  Engine::Ref<Engine::Button> btnReset, btnLevelUp, btnExp, btnSkillPoint, btnCover;
  std::vector<Engine::Ref<ButtonSkillUpgradeController>> buttonSkillUpgrade;
  Engine::Ref<Engine::Widget> groupHeroClasses;

  void ShowInfo(const HeroCacheData& hero, bool isRefresh) override;
  Engine::Button* BtnLevelUp() const { return btnLevelUp.Get(); }
  ButtonSkillUpgradeController* GetActiver1SkillUpgradeBtn() const { return buttonSkillUpgrade.at(0).Get(); }
  ButtonSkillUpgradeController* GetPassive3SkillUpgradeBtn() const { return buttonSkillUpgrade.at(3).Get(); }

  void OnCreate() override;

 private:
  void ShowLevel(const HeroItem& hero);
  void ShowPrices();
  void ShowSkills(const HeroItem& hero);
  void LevelUp();
  void SkillClick(int skill);
  void AskToReset();

  int heroId = 0;
  int currentSkillSelected = -1;
  bool isReady = false;  // the next tap on the selected skill improves it
};
COMPONENT(HeroSkillContentController, txtHeroTag, txtHeroName, txtHeroLevel, txtSkillPoint, txtExp, txtCostLevelUp,
          txtCostUnlock, txtCostUnlockByGameMoney, txtCostUnlockDisable, txtTitleDesc, txtDesc, txtLvlSkill, fillExp,
          btnUnlock, btnReset, btnLevelUp, btnExp, btnSkillPoint, btnCover, buttonSkillUpgrade, groupHeroClasses)

}  // namespace Drevan
