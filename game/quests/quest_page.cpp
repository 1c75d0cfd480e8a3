#include "game/quests/quest_page.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/data/reward_popups.h"
#include "game/quests/quest_rows.h"

namespace Drevan {

void QuestPage::OnCreate() {
  if (btnClaimAll) btnClaimAll->onClick.Add(this, [this] { Pay(ClaimAll()); });
}

void QuestPage::ShowContainer() {
  Object().SetActive(true);
  Refresh();
}

void QuestPage::Refresh() {
  listQuest = Quests();
  auto place = [](const auto& quest) { return quest->IsCanReceive() ? 0 : quest->IsComplete() ? 2 : 1; };
  if (IsSorted())
    std::stable_sort(listQuest.begin(), listQuest.end(),
                     [&](const auto& one, const auto& other) { return place(one) < place(other); });
  scroller->Show(listQuest, [this](QuestRow& row, const std::shared_ptr<QuestItem>& quest) {
    row.InitData(quest, [this](std::shared_ptr<QuestItem> claimed) { Pay(Claim({std::move(claimed)})); });
  });
  SwitchButton();
}

void QuestPage::SwitchButton() {
  const bool can = std::ranges::any_of(AllToClaim(), [](const auto& quest) { return quest->IsCanReceive(); });
  if (btnClaimAll) btnClaimAll->Object().SetActive(can);
  if (btnClaimAllDisable) btnClaimAllDisable->Object().SetActive(!can);
}

void QuestPage::Pay(const std::vector<Reward>& rewards) {
  if (rewards.empty()) return;
  PopupUtils::ShowReward(Reward::MergeRewards({rewards}));
  Refresh();
  Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
}

}  // namespace Drevan
