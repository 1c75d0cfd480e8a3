#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/profile/items.h"
#include "game/screens/spells.h"

namespace Drevan {

// One side of the swap.
class ItemSpellConversionUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> bgr, icon, border;
  Engine::Ref<Engine::Label> txtValue;
  void SetData(const ItemInventoryBase& item);
};
COMPONENT(ItemSpellConversionUi, bgr, icon, border, txtValue)

// Scraps that fit every spell of a rarity become scraps of one of them, as many as it can still use.
class SpellConversionWindowController : public AWindowController<SpellConversionWindowProperties> {
 public:
  Engine::Ref<Engine::Label> descConversion;
  Engine::Ref<ItemSpellConversionUi> itemFragmentUi, itemSpellUi;
  Engine::Ref<Engine::Slider> slider;
  Engine::Ref<Engine::Button> btnConvert, btnMinus, btnPlus, btnMin, btnMax;
  Engine::Ref<Engine::SceneObject> btnConvertDisable;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  SpellItem& Spell() const { return *Properties().spellItem; }
  int Ratio() const;
  int Held() const;          // scraps that fit all
  int Most() const;          // scraps of the spell that they can become
  int ForNextLevel() const;  // all, if that has enough
  void ShowUi();
  void Choose(int amount);
  void ConvertClick();

  int numberFragment = 0;  // chosen, counted in scraps of the spell
};
COMPONENT(SpellConversionWindowController, descConversion, itemFragmentUi, itemSpellUi, slider, btnConvert, btnMinus,
          btnPlus, btnMin, btnMax, btnConvertDisable)

}  // namespace Drevan
