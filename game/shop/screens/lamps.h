#pragma once

#include "game/core/ui/tabs.h"

namespace Drevan {

// A lamp to guard in the defence mode. It is bought once, for good.
class ShopDefensiveBuffItemUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> titleText, desText, priceText, purchasedText;
  Engine::Ref<Engine::Button> buyButton;
  Engine::Ref<Engine::SceneObject> priceGroup;
  int defensivePointId = 0;

  void OnCreate() override;
  void Repaint();

 private:
  void OnBuyClick();
};
COMPONENT(ShopDefensiveBuffItemUi, titleText, desText, priceText, purchasedText, buyButton, priceGroup,
          defensivePointId)

class ShopDefensiveBuffContainer : public TabPage {
 public:
  Engine::Ref<Engine::SceneObject> container;
  std::vector<Engine::Ref<ShopDefensiveBuffItemUi>> lamps;

  void OnCreate() override;
  void ShowContainer() override;

 private:
  void Repaint();
};
COMPONENT(ShopDefensiveBuffContainer, container, lamps)

}  // namespace Drevan
