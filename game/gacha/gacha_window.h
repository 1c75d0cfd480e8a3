#pragma once

#include "engine/widgets/scroll_view.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/gacha/gacha_properties.h"
#include "game/kit/currency_bar.h"

namespace Drevan {

// The room of the chests, with a page for spells and one for runes.
class GachaWindowController : public AWindowController<GachaWindowProperties>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Label> titleGacha;
  Engine::Ref<Engine::Button> btnClose;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;
  std::vector<Engine::Ref<GameCurrencyData>> groupKeySpell, groupKeyRune;

  void OnCreate() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void OnPropertiesSet() override;

 private:
  static bool IsOpenTab(int tab);
  int currTabId = 0;
};
COMPONENT(GachaWindowController, titleGacha, btnClose, tabsManager, tabContainers, groupKeySpell, groupKeyRune)

// One rarity and its chance.
class SpellRarityRateInfo : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> nameRarity, rate;
  void SetInfo(int rarityId, float ratio);
  static const char* GetColorRarity(int rarity);  // that of the things below it, dark enough for paper
};
COMPONENT(SpellRarityRateInfo, nameRarity, rate)

// Something that a chest may hold.
class RateItem : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> bgr, border, icon, iconSymbolRune;
  Engine::Ref<Engine::Button> btn;
  void SetData(const Reward& item);
};
COMPONENT(RateItem, bgr, border, icon, iconSymbolRune, btn)

// What a chest may hold, and how likely each rarity is: the numbers that the draw goes by.
template <class TProps>
class RateWindow : public AWindowController<TProps> {
 public:
  Engine::Ref<Engine::Label> title;
  Engine::Ref<Engine::ScrollView> scrollRect;
  std::vector<Engine::Ref<SpellRarityRateInfo>> listRarity;

 protected:
  void Show(const std::string& name, const std::vector<std::pair<int, float>>& rates, const std::vector<Reward>& items,
            Engine::Widget& group);
};

class RuneGachaInfoWindowController : public RateWindow<RuneGachaInfoProperty> {
 public:
  Engine::Ref<Engine::Widget> groupRune;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(RuneGachaInfoWindowController, title, scrollRect, listRarity, groupRune)

class SpellGachaInfoWindowController : public RateWindow<SpellGachaInfoProperty> {
 public:
  Engine::Ref<Engine::Widget> groupSpell;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(SpellGachaInfoWindowController, title, scrollRect, listRarity, groupSpell)

}  // namespace Drevan
