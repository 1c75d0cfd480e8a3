#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/tabs.h"
#include "game/data/shop.h"
#include "game/kit/small_widgets.h"

namespace Drevan {

// Something that laurels buy, as often as the season has it.
class ShopTournamentItemView : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> priceText, remainText;
  Engine::Ref<Engine::Button> buyButton;

  void Repaint(const ShopTournamentItem& newItem);
  void Buy();
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual void Paint() = 0;
  virtual void Report(const std::vector<Reward>& /*bought*/) const {}
  const Reward& Goods() const { return item.item; }

 private:
  bool IsOwned() const;
  void CompareWithPurse();
  ShopTournamentItem item;
};
COMPONENT(ShopTournamentItemView, priceText, remainText, buyButton)

class ShopTournamentUiItemHero final : public ShopTournamentItemView {
 public:
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Label> nameText;

 private:
  void Paint() override;
  void Report(const std::vector<Reward>& bought) const override;
};
COMPONENT_OF(ShopTournamentUiItemHero, ShopTournamentItemView, icon, nameText)

class ShopTournamentSkinItem final : public ShopTournamentItemView {
 public:
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Label> nameText;

 private:
  void Paint() override;
  void Report(const std::vector<Reward>& bought) const override;
};
COMPONENT_OF(ShopTournamentSkinItem, ShopTournamentItemView, icon, nameText)

// Runes or spells that chance picks.
class ShopTournamentUiItemSpecial final : public ShopTournamentItemView {
 public:
  Engine::Ref<Engine::Image> banner;
  Engine::Ref<Engine::Label> nameText, desText;

 private:
  void Paint() override;
};
COMPONENT_OF(ShopTournamentUiItemSpecial, ShopTournamentItemView, banner, nameText, desText)

class ShopTournamentUIItem final : public ShopTournamentItemView {
 public:
  Engine::Ref<Engine::SceneObject> root;

 private:
  void Paint() override;
};
COMPONENT_OF(ShopTournamentUIItem, ShopTournamentItemView, root)

// The Cup's shelf of the shop, with new goods each season: a hero first, outfits next, then all else.
class ShopTournamentContainer final : public TabPage {
 public:
  Engine::Ref<TimeCountDownUi> timeCountDownUi;
  Engine::Ref<Engine::SceneObject> panelItem, emptyHint;

  void ShowContainer() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Repaint();
  void HandleOnEnd();
};
COMPONENT(ShopTournamentContainer, timeCountDownUi, panelItem, emptyHint)

}  // namespace Drevan
