#include "game/quests/daily_bar.h"

#include "engine/widgets/camera.h"
#include "game/data/reward_popups.h"
#include "game/profile/daily_records.h"
#include "game/profile/user_data.h"
#include "game/quests/daily_quests.h"
#include "game/quests/quest_manager.h"

namespace Drevan {

static void Place(Engine::Component& what, float left, float top) {
  auto* widget = what.Get<Engine::Widget>();
  Engine::Box box = widget->GetBox();
  box.left = left;
  box.top = top;
  widget->SetBox(box);
}

void InfoCheatDailyQuestController::SetReward(const std::vector<Reward>& rewards, float left, float top) {
  if (!cells) cells.emplace(*rewardPanel);
  cells->ReturnPool();
  cells->SetData(rewards);
  // The last chests stand near the screen's edge.
  const auto* around = Object().Parent()->Get<Engine::Widget>();
  const Engine::Rect shown = around->OnScreen();
  if (const float unit = shown.w / std::max(around->Size().x, 1.f); unit > 0) {
    constexpr float cell = 154, frame = 38, margin = 16;
    const float half = (cell * float(cells->UiList().size()) + frame) / 2 + margin;
    left = std::min(left, (Engine::Glass::Size().x - shown.x) / unit - half);
  }
  Place(*this, left, top);
  Object().SetActive(true);
}

void DailyQuestItemCheatUi::Show(int points, bool isOpened, bool canOpen) {
  txtPoint->SetText(std::to_string(points));
  cheatOpen->Object().SetActive(isOpened);
  cheatClose->Object().SetActive(!isOpened);
  vfx->Object().SetActive(canOpen);
}

void DailyQuestItemCheatUi::SetGolden() {
  cheatClose->SetPicture("icons/shop/chest_golden");
  cheatOpen->SetPicture("icons/shop/chest_golden_open");
}

void ChestBar::ShowUi() {
  constexpr float chestWidth = 120;
  const std::vector<AchievementDaily> chests = Chests();
  if (chests.empty()) return;
  const float total = float(std::max(chests.back().pointRequire, 1));
  for (std::size_t i = 0; i < cheats.size(); i++) {
    cheats[i]->Object().SetActive(i < chests.size());
    if (i >= chests.size()) continue;
    const float middle = barStart + barLength * float(chests[i].pointRequire) / total;
    Place(*cheats[i], middle - chestWidth / 2 * cheats[i]->Get<Engine::Widget>()->GetBox().scale, chestTop);
    cheats[i]->Show(chests[i].pointRequire, IsOpened(chests[i]), CanOpen(chests[i]));
    if (i + 1 == chests.size()) cheats[i]->SetGolden();
    cheats[i]->btnCheat->onClick.Set(this, [this, middle, chest = chests[i]] { Tap(chest, middle); });
  }
  if (textCurrPoint) textCurrPoint->SetText(std::to_string(Points()));
  imgProgress->SetAmount(std::min(float(Points()) / total, 1.f));
}

void ChestBar::Tap(const AchievementDaily& chest, float middle) {
  if (!CanOpen(chest)) return popupInfo->SetReward(chest.rewards, middle * infoUnit, infoTop);
  Claim(chest);
}

void ChestBar::Claim(const AchievementDaily& chest) {
  const bool isLast = chest.achievementId == Chests().back().achievementId;
  PopupUtils::ShowReward(Open(chest), isLast ? OnLastOpened : nullptr);
  ShowUi();
  if (OnClaimReward) OnClaimReward();
}

std::vector<AchievementDaily> DailyQuestProgressController::Chests() const { return DailyQuest::Chests(); }
int DailyQuestProgressController::Points() const { return User().userDailyQuest->totalActivityPoint; }
bool DailyQuestProgressController::IsOpened(const AchievementDaily& chest) const { return DailyQuest::IsOpened(chest); }

std::vector<Reward> DailyQuestProgressController::Open(const AchievementDaily& chest) {
  DailyQuest* book = QuestManager::Instance().GetQuest<DailyQuest>();
  return book ? book->Open({chest}) : std::vector<Reward>();
}

}  // namespace Drevan
