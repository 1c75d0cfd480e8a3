#pragma once

#include "engine/widgets/text_field.h"
#include "game/core/ui/screen.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"
#include "game/events/common/amount_packs.h"
#include "game/kit/reward_cells.h"
#include "game/quests/daily_bar.h"

// Parcels from the Desert: one letter opener opens one, and opened parcels fill a bar whose last chest holds Saffi.
namespace Drevan {

struct HeroBoxSummonButton : Engine::Component {
  Engine::Ref<Engine::Label> _txtSummon, _txtCost;

  void UpdateButton(int quantity);
};
COMPONENT(HeroBoxSummonButton, _txtSummon, _txtCost)

// One more for a show. It rests after each, and plays so often a day.
struct HeroBoxExchangeButton : Engine::Component {
  Engine::Ref<Engine::SceneObject> goWatchDisable;
  Engine::Ref<TimeRemainUi> timeRemainUi;
  Engine::Ref<Engine::Label> txtCount;
  Engine::Ref<Engine::Button> btnExchange;
};
COMPONENT(HeroBoxExchangeButton, goWatchDisable, timeRemainUi, txtCount, btnExchange)

class HeroBoxProgressController : public ChestBar {
 protected:
  std::vector<AchievementDaily> Chests() const override;
  int Points() const override;
  bool IsOpened(const AchievementDaily& chest) const override;
  std::vector<Reward> Open(const AchievementDaily& chest) override;
};
COMPONENT_OF(HeroBoxProgressController, ChestBar)

class UpcomingHeroBoxContainer : public TabPage {
 public:
  Engine::Ref<Engine::Button> btnPlusKey, btnEventInfor, btnUpgrade, btnBoxInfor, btnCheat;
  Engine::Ref<Engine::Label> txtQuantityKey, txtQuantityBox;
  Engine::Ref<HeroBoxProgressController> progressUi;
  Engine::Ref<Engine::SceneObject> goBox2, _goUpgradeDisable, goCheat;
  Engine::Ref<TimeRemainUi> _upgradeTimeRemain;
  std::vector<Engine::Ref<HeroBoxExchangeButton>> _heroBoxExchangeButtons;  // a parcel, a letter opener
  std::vector<Engine::Ref<HeroBoxSummonButton>> _heroBoxSummonButtons;      // one parcel, all of them
  Engine::Ref<Engine::TextField> inputCheat;
  Engine::Ref<Engine::Toggle> toggleCheat;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void ShowContainer() override;

 private:
  void ShowUI();
  void ShowExchange(std::size_t which);
  void Exchange(std::size_t which);
  void OpenParcels(bool all);
};
COMPONENT(UpcomingHeroBoxContainer, btnPlusKey, btnEventInfor, btnUpgrade, btnBoxInfor, btnCheat, txtQuantityKey,
          txtQuantityBox, progressUi, goBox2, _goUpgradeDisable, goCheat, _upgradeTimeRemain, _heroBoxExchangeButtons,
          _heroBoxSummonButtons, inputCheat, toggleCheat)

// --- its popups

// Better parcels until midnight, for money or a show.
class PopupUpgradeBoxNewHeroController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> btnGem, btnWatchAds;
  Engine::Ref<Engine::Label> txtGemCost;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(PopupUpgradeBoxNewHeroController, btnGem, btnWatchAds, txtGemCost)

// Letter openers.
class PopupBuyKeyNewHeroController : public AmountPacksWindow {
 protected:
  std::vector<ShopItemData> Products() const override;
  const EventName& Bought() const override { return GamePlayEvent::OnUpgradeHeroBox; }
};
COMPONENT_OF(PopupBuyKeyNewHeroController, AmountPacksWindow)

// What a parcel can hold, not how much of it.
class PreviewRewardUpcomingHeroBoxWindow : public AWindowController<> {
 public:
  Engine::Ref<Engine::SceneObject> grid;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(PreviewRewardUpcomingHeroBoxWindow, grid)

SCREEN(popup_buy_key_new_hero)
SCREEN(popup_upgrade_box_new_hero)
SCREEN(popup_preview_reward_new_hero_box)

}  // namespace Drevan
