#pragma once

#include "engine/widgets/controls.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/screen_controller.h"
#include "game/data/shop.h"

namespace Drevan {

// So many of a currency for one price.
class AmountPack : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtQuantity, buyTxt;
  Engine::Ref<Engine::Button> btnBuy;

  void Init(const ShopItemData& item, const EventName& bought);
};
COMPONENT(AmountPack, txtQuantity, buyTxt, btnBuy)

// Some packs of what an event needs.
class AmountPacksWindow : public AWindowController<> {
 public:
  std::vector<Engine::Ref<AmountPack>> packs;

 protected:
  virtual std::vector<ShopItemData> Products() const = 0;
  virtual const EventName& Bought() const = 0;  // tells who needs them
  void OnPropertiesSet() override;
};
COMPONENT(AmountPacksWindow, packs)

}  // namespace Drevan
