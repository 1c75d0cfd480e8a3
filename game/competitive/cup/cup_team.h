#pragma once

#include "engine/widgets/list_view.h"
#include "game/competitive/cup/favours.h"
#include "game/competitive/team_picker.h"
#include "game/core/ui/screen.h"
#include "game/menu/stage/hero_slots.h"

namespace Drevan {

// A place in the team, or a tower of it.
class HeroSelectUIItem final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon, plus;
  Engine::Ref<Engine::Button> btnAdd;
  void Repaint(int heroId);  // 0: it is free
  void OnCreate() override;
};
COMPONENT(HeroSelectUIItem, icon, plus, btnAdd)

class TowerSelectUIItem final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
};
COMPONENT(TowerSelectUIItem, icon)

// The team for the next run, what the season does to it, and the start.
class TournamentHeroSelector final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> imgMap;
  std::vector<Engine::Ref<Engine::Image>> figures;  // the team, as it waits below
  Engine::Ref<Engine::Label> txtMap;
  std::vector<Engine::Ref<HeroSelectUIItem>> heroSlots;
  std::vector<Engine::Ref<TowerSelectUIItem>> towerSlots;
  Engine::Ref<Engine::SceneObject> buff, nerf, ban;  // each a row with a title, a description and faces
  Engine::Ref<Engine::Button> btnStart;

  void RepaintHeroesUI();
  static void GoToGamePlay();

  void OnCreate() override;
  void OnEnable() override;

 private:
  void ShowPrice();
  void StartClick();
};
COMPONENT(TournamentHeroSelector, imgMap, figures, txtMap, heroSlots, towerSlots, buff, nerf, ban, btnStart)

// Three heroes for the Cup. Only confirming keeps them.
class TournamentSelectHeroWindowController final : public AWindowController<> {
 public:
  static constexpr int MaxSlot = 3;

  std::vector<Engine::Ref<CampaignInfo::HeroSelect::HeroSelectedView>> slots;
  Engine::Ref<Engine::ListView> heroBar;
  Engine::Ref<Engine::Button> btnConfirm;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Show();
  TeamPicker picker{MaxSlot, TeamPicker::Gap::Stays};
};
COMPONENT(TournamentSelectHeroWindowController, slots, heroBar, btnConfirm)

struct SpellBanTournamentWindowProperties {
  int heroEquipped = 0;
  std::function<void()> playTournament;
};
SCREEN(popup_tournament_spell_banned, SpellBanTournamentWindowProperties)

// One of them carries the spell that is banned this season.
class SpellBannedTournamentWindow final : public AWindowController<SpellBanTournamentWindowProperties> {
 public:
  static constexpr const char* TOURNAMENT_SPELL_BANNED_DONT_ASK_TODAY = "SpellBannedTournament";

  Engine::Ref<UnitViewSpellUi> spellView;
  Engine::Ref<Engine::Toggle> checkbox;
  Engine::Ref<Engine::Button> btnContinue, btnChange, btnClose;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void CloseAnd(const std::function<void()>& then);
};
COMPONENT(SpellBannedTournamentWindow, spellView, checkbox, btnContinue, btnChange, btnClose)

SCREEN(tournament_select_heroes_popup)

}  // namespace Drevan
