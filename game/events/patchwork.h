#pragma once

#include "engine/widgets/text_field.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/data/season_events.h"
#include "game/kit/reward_cells.h"
#include "game/profile/quest_item.h"

// Patchwork: nine quests on a quilt. Each full line opens a gift, and the whole quilt one more.
namespace Drevan::Bingo {

class ItemQuestBingoUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtNameQuest, txtProgress, txtQuestIdCheat;
  Engine::Ref<Engine::Image> goTick;
  Engine::Ref<Engine::Button> btnItem;

  void InitData(const std::shared_ptr<QuestItem>& quest);
};
COMPONENT(ItemQuestBingoUi, txtNameQuest, txtProgress, txtQuestIdCheat, goTick, btnItem)

// The gift of a line. A special one shows in a popup what it holds.
class ItemRewardBingoUi : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> goLock, goTick, rewardParent;
  Engine::Ref<Engine::Button> itemButton;
  bool isSpecial = false;

  void InitData(const BingoReward& reward, bool isUnlocked, std::function<void()> claim);

 private:
  std::optional<GridReward> grid;
};
COMPONENT(ItemRewardBingoUi, goLock, goTick, rewardParent, itemButton, isSpecial)

// For testers: finishes the quest with the typed number.
class ChestQuestBingo : public Engine::Component {
 public:
  Engine::Ref<Engine::TextField> inputQuestId;
  Engine::Ref<Engine::Button> cheatCompleteQuest;
};
COMPONENT(ChestQuestBingo, inputQuestId, cheatCompleteQuest)

class BingoContainer : public TabPage {
 public:
  Engine::Ref<Engine::Button> btnInfo;
  Engine::Ref<ChestQuestBingo> cheatQuest;
  std::vector<Engine::Ref<ItemRewardBingoUi>> gifts;  // in the order of the lines
  std::vector<Engine::Ref<ItemQuestBingoUi>> quests;

  void OnCreate() override;
  void ShowContainer() override;

 private:
  void RefreshUi();
  void RewardClaim(std::size_t line);
};
COMPONENT(BingoContainer, btnInfo, cheatQuest, gifts, quests)

}  // namespace Drevan::Bingo

namespace Drevan {

struct RewardBingoWindowProperties {
  std::vector<Reward> rewards;
  std::function<void()> claimCallBack;
  bool canClaim = false;
};
SCREEN(popup_preview_reward_bingo, RewardBingoWindowProperties)

}  // namespace Drevan

namespace Drevan::Bingo {

class PreviewRewardBingoWindow : public AWindowController<RewardBingoWindowProperties> {
 public:
  Engine::Ref<Engine::SceneObject> grid;
  Engine::Ref<Engine::Button> btnClaim, btnClaimGray;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(PreviewRewardBingoWindow, grid, btnClaim, btnClaimGray)

}  // namespace Drevan::Bingo
