#pragma once

#include "engine/widgets/list_view.h"
#include "game/menu/heroes/hero_room.h"
#include "game/runes/grind_runes.h"

// The bag of runes in the hero room, and its mill.
namespace Drevan {

// A rune in the bag or in the mill.
class RuneItemUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> runeIcon, runeTypeIcon, frame, background, equippedHero;
  Engine::Ref<Engine::Label> txtLevel;
  Engine::Ref<Engine::SceneObject> heroBadge, selectedSign;
  Engine::Ref<Engine::Button> runeButton;

  void Show(const RuneItem& rune, bool isChosen);
};
COMPONENT(RuneItemUI, runeIcon, runeTypeIcon, frame, background, equippedHero, txtLevel, heroBadge, selectedSign,
          runeButton)

class GroupRuneItemUI : public Engine::Component {
 public:
  std::vector<Engine::Ref<RuneItemUI>> listItemSpells;
};
COMPONENT(GroupRuneItemUI, listItemSpells)

// A place in the mill, free or taken.
class RuneHole : public Engine::Component {
 public:
  Engine::Ref<RuneItemUI> rune;
};
COMPONENT(RuneHole, rune)

// Grinds up to 20 runes together. It covers the hero while it is open.
class RuneDismantleSubWindow : public Engine::Component {
 public:
  static constexpr std::size_t DISMANTLE_INVENTORY_SIZE = 20;

  Engine::Ref<Engine::SceneObject> dismantle;
  Engine::Ref<Engine::Button> closeButton, fastSelectButton, dismantleButton;
  Engine::Ref<Engine::Label> runeExpText, selectedRuneText;
  Engine::Ref<Engine::Widget> itemContainer;

  bool IsOpen() const { return dismantle->IsSwitchedOn(); }
  void Show(const GrindRunes::Runes& chosen);
};
COMPONENT(RuneDismantleSubWindow, dismantle, closeButton, fastSelectButton, dismantleButton, runeExpText,
          selectedRuneText, itemContainer)

enum class SortType { ByLevel, ByEquippedHero, ByUnequippedHero, ByRarity };

// The third page of the hero room: all runes, or while the mill is open those that nobody wears, to be chosen for it.
class RuneTab : public HeroRoomPage {
 public:
  static constexpr int capacity = 200;

  Engine::Ref<Engine::Label> runeQuantityText, labelSortText;
  Engine::Ref<Engine::Button> sortButton, dismantleButton;
  Engine::Ref<Engine::Button> upgradeAllRuneMaxButton;  // for testers
  Engine::Ref<Engine::SceneObject> emptyHint;
  Engine::Ref<Engine::ListView> container;
  Engine::Ref<RuneDismantleSubWindow> dismantleWindow;

  void ShowInfo(const HeroCacheData& hero, bool isRefresh) override;
  void ShowContainer() override;
  void HideContainer() override;

  void OnCreate() override;
  void OnDisable() override;

 private:
  using Runes = GrindRunes::Runes;

  bool IsGrinding() const { return dismantleWindow->IsOpen(); }
  bool IsChosen(const std::shared_ptr<RuneItem>& rune) const;
  bool IsFull() const { return chosen.size() >= RuneDismantleSubWindow::DISMANTLE_INVENTORY_SIZE; }
  Runes Owned() const;
  Runes Sorted() const;
  void Repaint();
  void NextSort();
  void RuneClick(const std::shared_ptr<RuneItem>& rune);
  void OpenMill(bool opens);
  void ChooseQuickly();
  void Grind();
  void AskToGrind();

  int heroId = 0;
  SortType sortType = SortType::ByLevel;
  Runes chosen;  // for the mill, in the order picked
};
COMPONENT(RuneTab, emptyHint, runeQuantityText, labelSortText, sortButton, dismantleButton, upgradeAllRuneMaxButton,
          container, dismantleWindow)

}  // namespace Drevan
