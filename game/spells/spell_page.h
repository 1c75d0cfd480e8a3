#pragma once

#include "engine/widgets/list_view.h"
#include "game/menu/heroes/hero_room.h"

namespace Drevan {

struct SpellItem;

// A spell in the book: its level, its scraps, and who carries it.
class ItemSpellUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconSpell, border, progressFragment, avatarHeroUsed;
  Engine::Ref<Engine::Label> txtLevel, txtFragment;
  Engine::Ref<Engine::SceneObject> iconUpgrade, goLock, goAvatarHero;
  Engine::Ref<Engine::Button> btn;

  void InitSpell(const std::shared_ptr<SpellItem>& spell, int heroId);

 private:
  static void SpellClick(const std::shared_ptr<SpellItem>& spell, int heroId);
};
COMPONENT(ItemSpellUi, iconSpell, border, progressFragment, avatarHeroUsed, txtLevel, txtFragment, iconUpgrade, goLock,
          goAvatarHero, btn)

class GroupItemSpells : public Engine::Component {
 public:
  std::vector<Engine::Ref<ItemSpellUi>> listItemSpells;
};
COMPONENT(GroupItemSpells, listItemSpells)

// The second page of the hero room: the player's spells.
class HeroSpellController : public HeroRoomPage {
 public:
  Engine::Ref<Engine::Label> txtNumbSpell, txtLabelSort;
  Engine::Ref<Engine::Button> btnSort, upgradeAllSpellMaxButton;
  Engine::Ref<Engine::SceneObject> cheatPanel;  // for testers
  Engine::Ref<Engine::SceneObject> emptyHint;
  Engine::Ref<Engine::ListView> scroller;

  void ShowInfo(const HeroCacheData& hero, bool isRefresh) override;
  void ShowContainer() override;
  void OnCreate() override;

 private:
  void Repaint();
  int heroId = 0;
  bool isByRarity = false;  // else by level, too
};
COMPONENT(HeroSpellController, txtNumbSpell, txtLabelSort, btnSort, upgradeAllSpellMaxButton, cheatPanel, emptyHint,
          scroller)

}  // namespace Drevan
