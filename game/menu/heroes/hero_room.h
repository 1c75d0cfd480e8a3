#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/menu/heroes/hero_list.h"
#include "game/menu/heroes/hero_stats.h"
#include "game/menu/heroes/rune_slots.h"
#include "game/screens/rooms.h"

namespace Drevan {

// A tab's page in the hero room. The layout's `tabContainers` names its class; without one its tab is hidden.
class HeroRoomPage : public TabPage {
 public:
  // Comes before each ShowContainer: the page opens, another hero was chosen, or this one has changed.
  virtual void ShowInfo(const HeroCacheData& hero, bool isRefresh) = 0;
};

// What the player owns of that which the open tab costs.
class MoneyHeroRoomController : public Engine::Component {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> moneyInSkillTab, moneyInRuneTab, moneyInSpellTab, moneyInSkinTab;
  void OnTabBarChanged(int index);
};
COMPONENT(MoneyHeroRoomController, moneyInSkillTab, moneyInRuneTab, moneyInSpellTab, moneyInSkinTab)

// Where the player looks at his heroes, one at a time, and spends on them what he has won.
class HeroRoomWindowController : public AWindowController<HeroRoomWindowProperties>, public IUpdateTabBarChanged {
 public:
  enum Tab { Skills, Spells, Runes, Skins };

  Engine::Ref<Engine::Button> buttonClose;
  Engine::Ref<HeroListController> heroList;
  Engine::Ref<HeroStatsInfoController> heroInfoStat;
  Engine::Ref<HeroRuneInfoController> heroRuneInfo;
  Engine::Ref<TabsManager> tabsManager;
  Engine::Ref<MoneyHeroRoomController> _moneyHeroRoomController;
  std::vector<Engine::Ref<HeroRoomPage>> tabContainers;

  int GetCurrentSelectedHeroId() const { return Properties().heroIdSelect; }
  HeroListController& HeroList() const { return *heroList; }
  void SlotRuneClick() { tabsManager->SetSelected(Runes); }

  void OnEnable() override;
  void OnDisable() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  bool HasPage(int tab) const { return std::size_t(tab) < tabContainers.size() && tabContainers[std::size_t(tab)]; }
  void SelectHero(int heroId);
  void RefreshHero(int heroId);
  void ShowHero(bool isRefresh);

  std::map<int, HeroCacheData> listHeroDataCache;  // every hero's figures, by id
  int currentTabId = Skills;
  bool isRefresh = false;  // the same hero again
};
COMPONENT(HeroRoomWindowController, buttonClose, heroList, heroInfoStat, heroRuneInfo, tabsManager,
          _moneyHeroRoomController, tabContainers)

}  // namespace Drevan
