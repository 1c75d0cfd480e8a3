#include "game/menu/towers/tower_school.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/game_container.h"
#include "game/data/tower_upgrades.h"
#include "game/data/towers.h"
#include "game/data/unit_data_base.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/upgrade_tower.h"
#include "game/profile/tower_upgrade_tool.h"
#include "game/profile/user_data.h"
#include "game/profile/user_tower_data.h"
#include "game/screens/buy_confirm.h"
#include "game/shop/ad_request.h"

namespace Drevan {

using namespace Engine;

static Picture IconOf(const TowerSkillItem& lesson) {
  return ResourceUtils::GetSpriteAtlas("tower_upgrade_system",
                                       Format("icon_tower_skill_{0}_{1}", lesson.towerId, lesson.towerLevel));
}

void TowerSkillUI::Repaint(const TowerSkillItem& shown, int learned, bool isSelected, bool isLast) {
  lesson = shown;
  const bool isLearned = lesson.towerLevel <= learned, isNext = lesson.towerLevel == learned + 1;
  activeIcon->SetPicture(IconOf(lesson));
  activeIcon->SetGrey(!isLearned);
  activeFrame->Object().SetActive(isLearned);
  inactiveFrame->Object().SetActive(!isLearned);
  connectedLine->Object().SetActive(isLearned && !isLast);
  selectedFrame->Object().SetActive(isSelected);
  activeIngredient->SetActive(isNext);
  inactiveIngredient->SetActive(!isLearned && !isNext);
  for (const auto& price : {priceLit, priceGrey}) price->SetText(std::to_string(lesson.Price()));
}

void TowerSkillInfoUI::OnCreate() {
  closeDetail->onClick.Add(this, [this] { detailPanel->SetActive(false); });
}

void TowerSkillInfoUI::Repaint(const TowerSkillItem& lesson) {
  const int kind = lesson.StarKind();
  const bool isLearned = TowerUpgradeTool::IsActivated(lesson.towerId, lesson.towerLevel);
  skillTitle->SetText(lesson.Name());
  skillInfo->SetText(lesson.Describe());
  selectedIcon->SetPicture(IconOf(lesson));
  for (const auto& icon : {ingredientIcon, ingredientIcon2}) icon->SetPicture(ResourceUtils::GetIconMoney(kind));
  ingredientQuantity->SetText(std::to_string(lesson.Price()));
  starText->SetText(L::upgrade_tower::stars_left_txt(
      Format("{0}/{1}", TowerUpgradeTool::GetRemainingStar(kind), TowerUpgradeTool::GetNeededStar(kind))));
  upgradeBtn->SetActive(!isLearned);
  btnUpgrade->SetTooDear(!TowerUpgradeTool::IsEnoughIngredient(lesson.Price(), kind));
  noticeTxt->Object().SetActive(isLearned);
}

// --- the school

void TowerUpgradeWindowController::AddListeners() {
  btnClose->onClick.Add(this, [this] {
    Sound::Play(SoundConstant::POPUP_CLOSE);
    infoUi->detailPanel->SetActive(false);
    UIClose();
  });
  btnInfo->onClick.Add(this, [this] { infoUi->detailPanel->SetActive(true); });
  btnReset->onClick.Add(this, [this] { OnResetClick(); });
  infoUi->btnUpgrade->onClick.Add(this, [this] { OnUpgradeClick(); });
}

void TowerUpgradeWindowController::OnPropertiesSet() {
  std::vector<int>& towers = Properties().towers;
  if (towers.empty())
    towers = GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().GetCurrentTowerWorld().towers;
  if (std::ranges::find(towers, CurrentSkillSelected.towerId) == towers.end()) CurrentSkillSelected = {towers[0], 1};
  Initialize();
}

void TowerUpgradeWindowController::Initialize() {
  const UserTowerData& learned = *User().userTowerData;
  const std::vector<int>& towers = Properties().towers;
  for (std::size_t row = 0; const auto* cells : {&tower2001s, &tower2002s, &tower2003s, &tower2004s}) {
    if (row == towers.size()) break;
    const int tower = towers[row];
    towerImages[row++]->SetPicture(ResourceUtils::GetSpriteAtlas("GamePlay", Format("icon_{0}_building", tower)));
    for (TowerSkillItem lesson{tower, 1}; const auto& cell : *cells) {
      cell->Repaint(lesson, learned.GetCurrentLevel(tower), lesson == CurrentSkillSelected, cell == cells->back());
      cell->Get<Button>()->onClick.Set(this, [this, lesson] {
        CurrentSkillSelected = lesson;
        Initialize();
      });
      lesson.towerLevel++;
    }
  }
  infoUi->Repaint(CurrentSkillSelected);
  btnReset->Object().SetActive(learned.CanResetProgress());
  btnResetDisable->SetActive(!learned.CanResetProgress());
}

void TowerUpgradeWindowController::OnUpgradeClick() {
  if (!Lessons::Learn(CurrentSkillSelected)) return;
  Sound::Play(SoundConstant::USER_UPGRADE);
  if (CurrentSkillSelected.towerLevel < int(tower2001s.size())) CurrentSkillSelected.towerLevel++;
  AfterChange();
}

void TowerUpgradeWindowController::OnResetClick() {
  const auto watch = [this] {
    AdRequest::Play(AdPlace::TowerUpgrade, this, [this](bool isEarned) {
      if (!isEarned || !IsOpen()) return;
      Lessons::Forget();
      BeginAnew();
    });
  };
  const auto pay = [this] {
    if (Lessons::ForgetForGems()) BeginAnew();
  };
  Open(ScreenIds::popup_reset_upgrade_tower,
       {.title = L::popup::notice_txt(),
        .content = L::popup::tower_reset_notice(),
        .currencyQuantity = std::to_string(GameContainer::Instance().GetTowerUpgradeData().resetCost),
        .lbButtonYes = L::button::btn_confirm(),
        .lbButtonNo = L::button::btn_confirm(),
        .okOnClick = watch,
        .noOnClick = pay});
}

void TowerUpgradeWindowController::BeginAnew() {
  CurrentSkillSelected.towerLevel = 1;
  AfterChange();
}

// Displays of stars elsewhere are told, too.
void TowerUpgradeWindowController::AfterChange() {
  Initialize();
  Events::Emit(GamePlayEvent::OnMoneyChange(ResourceType::Money, CurrentSkillSelected.StarKind()));
  Events::Emit(GamePlayEvent::OnUpdateBadge);
}

}  // namespace Drevan
