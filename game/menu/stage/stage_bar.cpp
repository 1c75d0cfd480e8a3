#include "game/menu/stage/stage_bar.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/game_config.h"
#include "game/core/utilities/popup_utils.h"
#include "game/data/game_container.h"
#include "game/localization_catalogue/popup.h"
#include "game/menu/stage/stage_host.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"

namespace Drevan::CampaignInfo::StageSelect {

using namespace Engine;

void StageBarCellView::OnCreate() {
  buttonStage->onClick.Add(this, [this] { OnSelected(); });
}

void StageBarCellView::SetData(int worldId, int stage, int mode, bool isSelected) {
  const UserCampaignData& campaign = *UserData::Instance().campaignData;
  stageId = stage, modeId = mode;
  const bool isHard = mode != CampaignMode::Normal;
  isUnlockStage = isHard ? campaign.IsUnlockedHardStage(worldId, stage) : campaign.IsUnlockedStage(worldId, stage);
  const bool isCurrent = isUnlockStage && campaign.IsCurrentStage(worldId, stage, mode);
  const bool isPlayed = isUnlockStage && !isCurrent;

  txtStage->SetText(std::to_string(stage + 1));
  txtStage->Object().SetActive(isUnlockStage);
  stageLock->SetActive(!isUnlockStage);
  stageSlot->SetActive(isUnlockStage);
  stageCurrent->SetActive(isCurrent);
  stagePlayed->SetActive(isPlayed);
  stageSelected->SetActive(isSelected);
  const int won = campaign.GetStar(worldId, stage, mode);
  for (std::size_t i = 0; i < stars.size(); i++) {
    stars[i]->Object().SetActive(isPlayed);
    stars[i]->SetPicture(ResourceUtils::GetSpriteAtlas("stars", int(i) >= won ? "0" : isHard ? "2" : "1"));
  }
}

void StageBarCellView::OnSelected() const {
  if (isUnlockStage) return StageHost::Of(*this).SetStage(stageId);
  PopupUtils::ShowToastNoti(modeId == CampaignMode::Normal ? L::popup::locked_mode_normal()
                                                           : L::popup::locked_mode_notice(stageId + 1));
}

void StageBarController::SetInfo(int world, int stage, int mode) {
  const bool isSameRow = world == worldId && mode == modeId;
  worldId = world, stageId = stage, modeId = mode;
  if (!hScroller->GetSource()) hScroller->SetSource(this);
  if (isSameRow) return hScroller->Refill();
  hScroller->Reload();
  SetScrollRect(stage);
}

int StageBarController::CellCount(ListView&) {
  return worldId < 0 ? 0 : GameContainer::Instance().GetWorldMapSize(worldId);
}

SceneObject& StageBarController::GetCell(ListView& list, int index) {
  auto& cell = list.Take<StageBarCellView>();
  cell.Object().SetName("Cell " + std::to_string(index));
  cell.SetData(worldId, index, modeId, index == stageId);
  return cell.Object();
}

}  // namespace Drevan::CampaignInfo::StageSelect
