#include "game/quests/daily_bar.h"

#include "game/data/reward_popups.h"
#include "game/profile/daily_records.h"
#include "game/profile/user_data.h"
#include "game/quests/daily_quests.h"
#include "game/quests/quest_manager.h"

namespace Drevan {

namespace {

// Where the layout has the bar; a chest's middle stands over its points.
constexpr float barStart = 400, barLength = 1209, chestWidth = 120;

void Place(Engine::Component& what, float left, float top) {
  auto* widget = what.Get<Engine::Widget>();
  Engine::Box box = widget->GetBox();
  box.left = left;
  box.top = top;
  widget->SetBox(box);
}

}  // namespace

void InfoCheatDailyQuestController::SetReward(const std::vector<Reward>& rewards, float left) {
  if (!cells) cells.emplace(*rewardPanel);
  cells->ReturnPool();
  cells->SetData(rewards);
  Place(*this, left, 257);
  Object().SetActive(true);
}

void DailyQuestItemCheatUi::OnCreate() {
  btnCheat->onClick.Add(this, [this] {
    if (const std::function<void()> act = onTap) act();  // it may be given another one meanwhile
  });
}

void DailyQuestItemCheatUi::InitCheat(const AchievementDaily& chest, float left, std::function<void()> tapped) {
  onTap = std::move(tapped);
  Place(*this, left, 196);
  txtPoint->SetText(std::to_string(chest.pointRequire));
  cheatOpen->Object().SetActive(DailyQuest::IsOpened(chest));
  cheatClose->Object().SetActive(!DailyQuest::IsOpened(chest));
  vfx->Object().SetActive(DailyQuest::CanOpen(chest));
}

void DailyQuestProgressController::ShowUi() {
  const auto& chests = DailyQuest::Chests();
  if (chests.empty()) return;
  const float total = float(chests.back().pointRequire);
  const int points = UserData::Instance().userDailyQuest->totalActivityPoint;
  for (std::size_t i = 0; i < std::min(cheats.size(), chests.size()); i++) {
    const float left = barStart + barLength * float(chests[i].pointRequire) / total - chestWidth / 2;
    cheats[i]->InitCheat(chests[i], left, [this, i, left] { Tap(DailyQuest::Chests()[i], left); });
  }
  textCurrPoint->SetText(std::to_string(points));
  imgProgress->SetAmount(std::min(float(points) / total, 1.f));
}

void DailyQuestProgressController::Tap(const AchievementDaily& chest, float left) {
  DailyQuest* book = QuestManager::Instance().GetQuest<DailyQuest>();
  if (!book || !DailyQuest::CanOpen(chest)) return popupInfo->SetReward(chest.rewards, left + chestWidth / 2);
  PopupUtils::ShowReward(book->Open({chest}));
  if (OnClaimReward) OnClaimReward();
}

}  // namespace Drevan
