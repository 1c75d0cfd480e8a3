#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/drop_down.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// A hero's face.
class UnitViewUI final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  void ShowUi(int heroId);
};
COMPONENT(UnitViewUI, icon)

// A spell that stays at home.
class UnitViewSpellUi final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon, border;
  void ShowUi(int spellId);
};
COMPONENT(UnitViewSpellUi, icon, border)

// What the season does to heroes, as the player reads it.
std::string GetDescBuff(int statId);
std::string FavourOfBoth();  // the season's, which counts when both heroes are in the team
std::string GetDescNerf(int statId);
std::string Coughing(const std::string& title);  // of what makes it harder

// Who is favoured, who has a cold, and which spell stays at home: one of them at a time.
class PanelBanBuffNerfInfo final : public Engine::Component {
 public:
  Engine::Ref<Engine::DropDown> dropdown;
  std::vector<Engine::Ref<UnitViewUI>> heroViews;
  Engine::Ref<UnitViewSpellUi> spellView;
  Engine::Ref<Engine::Label> txtDesc;
  Engine::Ref<Engine::Button> btnChangeBuff;

  void OnCreate() override;
  void OnEnable() override;

 private:
  void Show();
};
COMPONENT(PanelBanBuffNerfInfo, dropdown, heroViews, spellView, txtDesc, btnChangeBuff)

// Changes who is favoured, and how.
class HeroBuffRerollWindow final : public AWindowController<> {
 public:
  std::vector<Engine::Ref<UnitViewUI>> heroViews;
  Engine::Ref<Engine::Label> txtBuff, txtPriceHero, txtPriceBuff;
  Engine::Ref<Engine::Button> btnReroll, btnChange, btnWatchAds;

  // Two others at random: at least one is new, and nobody with a cold. As many as there are.
  static std::vector<int> DrawHeroes();

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override { Show(); }

 private:
  void Show();
  void HeroReroll();
  void ChangeBuff();
  void HandleChangeBuff();
};
COMPONENT(HeroBuffRerollWindow, heroViews, txtBuff, txtPriceHero, txtPriceBuff, btnReroll, btnChange, btnWatchAds)

SCREEN(popup_change_buff)

}  // namespace Drevan
