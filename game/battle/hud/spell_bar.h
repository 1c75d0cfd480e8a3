#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"
#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/spells/spell_unit.h"

namespace Drevan {

// A spell of the open book: the next tap on the map says where it is cast.
class SpellButton final : public UIGameplay {
 public:
  Engine::Ref<Engine::SceneObject> selectedSpell;
  Engine::Ref<Engine::Image> spellIcon, imgCooldown, heroIcon;
  Engine::Ref<Engine::Button> button;

  void Repaint(Spell::SpellUnitBase& spell);
  Spell::SpellUnitBase* SpellUnit() const { return spell.Get(); }
  void ActiveSelectedHeroSkillToTarget(Engine::Vec2 position);

  void Open() override;
  void Close() override;
  UI_STATE GetUIType() const override { return UI_STATE::ActiveSpell; }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void OnClick();
  void Aim();
  void LetThrough();

  Engine::Ref<Spell::SpellUnitBase> spell;
  bool isOpen = false;
  SeenOnMap reach;  // a circle that goes with the pointer
};
COMPONENT(SpellButton, selectedSpell, spellIcon, imgCooldown, heroIcon, button)

// The spell book. It is locked until the first wave is called; open, it shows a button for each spell of the battle.
class SpellBarController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> effect, openBook, closeBook, lockIcon;
  Engine::Ref<Engine::SceneObject> spellList;
  Engine::Ref<Engine::Button> bookBtn;

  void Initialize();  // for the spells that the battle has now
  int SpellCount() const { return int(buttons.size()); }
  bool IsLocked() const { return isLocked; }
  bool IsClose() const { return !openBook->Object().IsSwitchedOn(); }
  bool IsAvailable() const;  // the player has a spell here, or knows of them at all
  void UnlockNow();          // before the first wave
  void OpenSpellBook() { ShowBook(true); }
  void CloseSpellBook() { ShowBook(false); }

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void OnClick();
  void ShowBook(bool open);
  Engine::Routine Unlock();

  std::vector<Engine::Ref<SpellButton>> buttons;
  bool isLocked = true;
};
COMPONENT(SpellBarController, effect, openBook, closeBook, lockIcon, spellList, bookBtn)

}  // namespace Drevan
