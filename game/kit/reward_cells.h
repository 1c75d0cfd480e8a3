#pragma once

#include <functional>

#include "engine/widgets/controls.h"
#include "game/data/reward.h"

// How a reward shows, wherever it is won, offered or paid. Cells come from the pool and go back there:
// ResourceUtils::GetRewardUi makes one, ReturnPool gives it back, GridReward does both for a whole list.
namespace Drevan {

class RewardUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buttonClick;

  const Reward& Data() const { return data; }
  void SetData(const Reward& reward) { SetData(EventExchangeReward{reward}); }
  void SetData(const EventExchangeReward& reward);
  virtual void UpdateUi() = 0;
  virtual void ItemClick();  // tells what it is
  void SetParent(Engine::SceneObject& parent);
  virtual void ReturnPool();
  virtual void SetActiveTextCost(bool /*isActive*/) {}
  void SetShaded(bool isShaded);  // all but its number: it isn't to be had yet, or was taken

  void OnCreate() override;

 protected:
  void ShowItemInfo(bool isShard);

  EventExchangeReward data;
};
COMPONENT(RewardUI, buttonClick)

// One with a number, which some screens hide. Without it the picture stands in the middle.
class CountedRewardUI : public RewardUI {
 public:
  Engine::Ref<Engine::Label> txtValue;
  Engine::Ref<Engine::Image> icon;

  void SetActiveTextCost(bool isActive) override;
  void ReturnPool() override;

 protected:
  void ShowNumber();  // nothing below 1
};
COMPONENT_OF(CountedRewardUI, RewardUI, txtValue, icon)

class MoneyUI : public CountedRewardUI {
 public:
  Engine::Ref<Engine::Image> border, bgr;
  void UpdateUi() override;
};
COMPONENT_OF(MoneyUI, CountedRewardUI, border, bgr)

class HeroUi : public CountedRewardUI {
 public:
  void UpdateUi() override;
};
COMPONENT_OF(HeroUi, CountedRewardUI)

class SkinUI : public RewardUI {
 public:
  Engine::Ref<Engine::Image> icon;
  void UpdateUi() override;
};
COMPONENT_OF(SkinUI, RewardUI, icon)

// A defensive point.
class DFSPItemUi : public RewardUI {
 public:
  Engine::Ref<Engine::Image> icon;
  void UpdateUi() override;
  void ItemClick() override {}
};
COMPONENT_OF(DFSPItemUi, RewardUI, icon)

// A hero or a skin at full height.
class BigRewardUI : public RewardUI {
 public:
  Engine::Ref<Engine::Label> nameTxt;
  Engine::Ref<Engine::Image> image;
  void UpdateUi() override;
  void ItemClick() override {}
};
COMPONENT_OF(BigRewardUI, RewardUI, nameTxt, image)

// A spell, a rune, or scraps. The upright one shows everything else, too.
class InventoryUi : public CountedRewardUI {
 public:
  Engine::Ref<Engine::Image> bgr, border, iconRune, iconSymbolRune;
  Engine::Ref<Engine::SceneObject> iconFragment;
  void SetActiveTextCost(bool isActive) override;
  void UpdateUi() override;
  void ItemClick() override;
};
COMPONENT_OF(InventoryUi, CountedRewardUI, bgr, border, iconRune, iconSymbolRune, iconFragment)

// In an exchange a cell says how much the player has of what is needed, or lies in the dark while there is no exchange.
class ILimit {
 public:
  virtual ~ILimit() = default;
  virtual void SetShowLimit(bool value, bool useMask, int exchangeEventItemId) = 0;  // drawn with the next data
};

class MoneyLimitUI : public MoneyUI, public ILimit {
 public:
  Engine::Ref<Engine::SceneObject> mask;

  void SetShowLimit(bool value, bool useMask, int exchangeEventItemId) override;
  void UpdateUi() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool showLimit = false, useMask = false;
};
COMPONENT_OF(MoneyLimitUI, MoneyUI, mask)

class InventoryLimitUi : public InventoryUi, public ILimit {
 public:
  Engine::Ref<Engine::SceneObject> mask, plusIcon, levelMaxIcon;

  void SetShowLimit(bool value, bool useMask, int exchangeEventItemId) override;
  void UpdateUi() override;
  void ItemClick() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  std::int64_t Owned() const;
  bool _showLimit = false, _useMask = false;
  int _exchangeEventItemId = 0;
};
COMPONENT_OF(InventoryLimitUi, InventoryUi, mask, plusIcon, levelMaxIcon)

NAMED_ENUM(TypeCustomBtn, SelectBtn, InCustomBtn)  // a choice, or a slot for the chosen one
NAMED_ENUM(FillCustomRewardStatus, None, Display)  // of a slot

// A reward that the player chooses.
class CustomRewardUI : public RewardUI {
 public:
  Engine::Ref<Engine::Image> icon, border, bgr, iconRune, iconSymbolRune;
  Engine::Ref<Engine::Label> txtValue;
  Engine::Ref<Engine::SceneObject> objCustomContainer, objAfterCustomContainer, objSelected;
  Engine::Ref<Engine::Button> btnChoseReward, reselectBtn;

  std::function<void(const Reward&, CustomRewardUI&)> onCallBack;
  std::function<void()> onReselect;
  std::function<void(CustomRewardUI&)> onUnSelect;
  TypeCustomBtn typeCustomBtn = TypeCustomBtn::SelectBtn;
  int indexInListRw = 0;

  FillCustomRewardStatus Status() const { return status; }
  void SetStatus(FillCustomRewardStatus status);
  void SetSelected() { Mark(true); }
  void SetUnselect() { Mark(false); }
  void SetReselect(bool isActive) { reselectBtn->Object().SetActive(isActive); }
  void SetEventChoseItem(std::function<void()> onclick);  // in place of the last one
  void SetEventUnSelect(std::function<void(CustomRewardUI&)> callback) { onUnSelect = std::move(callback); }

  void UpdateUi() override;
  void ItemClick() override;
  void ReturnPool() override;
  void OnStart() override;

 private:
  void Mark(bool isSelected);
  FillCustomRewardStatus status = FillCustomRewardStatus::None;
  Engine::Signal<>::Id choosing = 0;
};
COMPONENT_OF(CustomRewardUI, RewardUI, icon, border, bgr, iconRune, iconSymbolRune, txtValue, objCustomContainer,
             objAfterCustomContainer, objSelected, btnChoseReward, reselectBtn, typeCustomBtn)

// Shows a list of rewards under one parent. Its screen makes it once, and returns the cells when it closes.
class GridReward {
 public:
  explicit GridReward(Engine::SceneObject& root) : root(&root) {}

  // Those with a number below 1 get no cell. Cells that are there stay: ReturnPool comes first.
  void SetData(std::span<const Reward> rewards);
  void SetDataCustomUI(std::span<const Reward> rewards);
  void ReturnPool() { Return(uiList); }
  void ReturnCustomPool() { Return(listCustomRewards); }

  const std::vector<Reward>& Data() const { return data; }
  const std::vector<Engine::Ref<RewardUI>>& UiList() const { return uiList; }

  std::vector<Engine::Ref<CustomRewardUI>> listCustomRewards;

 private:
  template <class T>
  static void Return(std::vector<Engine::Ref<T>>& cells) {
    for (const auto& cell : std::exchange(cells, {}))
      if (cell) cell->ReturnPool();
  }
  Engine::Ref<Engine::SceneObject> root;
  std::vector<Reward> data;
  std::vector<Engine::Ref<RewardUI>> uiList;
};

// A pooled cell that shows this reward; none for kinds that have no cell.
RewardUI* MakeRewardCell(const Reward& reward, Engine::SceneObject& parent);
// In place of the one that lies there.
RewardUI* ReplaceRewardCell(const Reward& reward, Engine::SceneObject& parent);

}  // namespace Drevan
