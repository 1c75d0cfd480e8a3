#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/scroll_view.h"
#include "game/core/ui/screen_controller.h"
#include "game/profile/items.h"
#include "game/screens/spells.h"

// What a spell is and does, and how its owner makes it stronger.
namespace Drevan {

// What one half of a spell does, with that level's figures in their places.
std::string DescribeSpell(int spellId, int level, bool isActive);

// One half of a spell: what it does when it is cast, or for the hero who carries it.
class InfoSkillSpellController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> imgSkill, imgBorder;
  Engine::Ref<Engine::Label> txtTitle, txtSubTitle, txtDesc;

  void SetData(int spellId, int rarity, const std::string& title, const std::string& content, bool isActive);
  void Show(int spellId, int level, bool isActive);
};
COMPONENT(InfoSkillSpellController, imgSkill, imgBorder, txtTitle, txtSubTitle, txtDesc)

// How far a spell is on its way to the next level. The first copy is the spell, all others are scraps for that.
struct SpellProgress {
  explicit SpellProgress(const SpellItem& spell);

  bool IsFull() const { return have >= need; }
  std::string Text() const;
  void ShowOn(Engine::Image& bar, Engine::Label& text, Engine::SceneObject& mark) const;

  std::int64_t have = 0, need = 0;
  bool isLevelMax = false;
};

// The sheet that tells of a spell.
class SpellSheet : public Corvel::UIFramework::IWindowController {
 public:
  Engine::Ref<Engine::Image> iconSpell, border;
  Engine::Ref<Engine::Label> txtNameSpell, txtRarity, txtLevel, txtLevelMax;
  Engine::Ref<Engine::ScrollView> scrollRect;
  Engine::Ref<InfoSkillSpellController> infoActive, infoPassive;

 protected:
  void ShowSpell(int spellId, int level);
};
COMPONENT(SpellSheet, iconSpell, border, txtNameSpell, txtRarity, txtLevel, txtLevelMax, scrollRect, infoActive,
          infoPassive)

// One of the player's: for the hero of his room to carry, or to be raised.
class SpellInfoWindowController : public Corvel::UIFramework::OpenedWith<SpellSheet, SpellInfoWindowProperties> {
 public:
  Engine::Ref<Engine::Image> iconCurrency, progressFragment, avatarHeroUsed;
  Engine::Ref<Engine::SceneObject> iconUpgrade, avatarHeroPanel, btnFragmentConversionDisable;
  Engine::Ref<Engine::Label> txtPriceUpgrade, txtFragment;
  Engine::Ref<Engine::Button> btnUpgrade, btnEquip, btnUnequip, btnMaxLevel, btnFragmentConversion;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  SpellItem& Spell() const { return *Properties().spellItem; }
  void ShowUi();
  void ForgetUpgrade();
  void UpgradeClick();
  void EquipClick();
  void UnequipClick();
  void Carry(const std::shared_ptr<SpellItem>& spell, int heroId);
  void OfferMoreOfIt() const;
};
COMPONENT_OF(SpellInfoWindowController, SpellSheet, iconCurrency, progressFragment, avatarHeroUsed, iconUpgrade,
             avatarHeroPanel, btnFragmentConversionDisable, txtPriceUpgrade, txtFragment, btnUpgrade, btnEquip,
             btnUnequip, btnMaxLevel, btnFragmentConversion)

// Any spell there is, at its first level.
class ItemSpellInfoWindowController
    : public Corvel::UIFramework::OpenedWith<SpellSheet, ItemSpellInfoWindowProperties> {
 protected:
  void OnPropertiesSet() override { ShowSpell(Properties().spellId, 1); }
};
COMPONENT_OF(ItemSpellInfoWindowController, SpellSheet)

}  // namespace Drevan
