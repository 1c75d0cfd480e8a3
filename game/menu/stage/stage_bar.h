#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/list_view.h"

namespace Drevan::CampaignInfo::StageSelect {

void TellWhyLocked(int stageId, int modeId);

// One stage of the row: its number and stars, a lock, or the mark of the one to play next.
class StageBarCellView : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buttonStage;
  Engine::Ref<Engine::Label> txtStage;
  std::vector<Engine::Ref<Engine::Image>> stars;
  Engine::Ref<Engine::SceneObject> stageLock, stageSlot, stagePlayed, stageSelected, stageCurrent;

  void SetData(int worldId, int stageId, int modeId, bool isSelected);

  void OnCreate() override;

 private:
  void OnSelected() const;
  int stageId = 0, modeId = 0;
  bool isUnlockStage = false;
};
COMPONENT(StageBarCellView, buttonStage, txtStage, stars, stageLock, stageSlot, stagePlayed, stageSelected,
          stageCurrent)

// All stages of a world, in the chosen mode.
class StageBarController : public Engine::Component {
 public:
  Engine::Ref<Engine::ListView> hScroller;

  // Another world or mode begins at this stage; within them the bar stays where the player has moved it.
  void SetInfo(int worldId, int stageId, int modeId);
  void SetScrollRect(int stageId) { hScroller->JumpTo(stageId, 0.5f); }

 private:
  int worldId = -1, modeId = -1;
};
COMPONENT(StageBarController, hScroller)

}  // namespace Drevan::CampaignInfo::StageSelect
