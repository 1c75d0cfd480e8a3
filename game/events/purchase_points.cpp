#include "game/events/purchase_points.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/reward_popups.h"
#include "game/data/tables.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/game_event.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/events/claim.h"
#include "game/profile/events/purchase_points.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"
#include "game/screens/notices.h"

namespace Drevan::EventIAPPool {

using namespace Engine;

namespace {

const EventIAPPoolData& Table() { return OnlineEventTable<EventIAPPoolData>(); }
std::vector<int>& Claimed() { return UserEvents().Get<EventIAPPoolUserData>().listCheatOpened; }
std::int64_t Points() { return User().GetMoney(MoneyType::EventIAPPoolPoint); }

bool IsReceived(const EventIAPPoolDataItem& item) {
  return std::ranges::find(Claimed(), item.itemId) != Claimed().end();
}
bool IsCanReceive(const EventIAPPoolDataItem& item) { return Points() >= item.numberRequired && !IsReceived(item); }

}  // namespace

float FilledSteps(std::span<const EventIAPPoolDataItem> items, std::int64_t points) {
  if (points < 1) return 0;
  for (std::size_t i = 0; i < items.size(); i++) {
    if (points == items[i].numberRequired) return float(i + 1);
    if (points < items[i].numberRequired) return float(i) + 0.5f;
  }
  return float(items.size()) + 0.5f;
}

void EventIAPCheatUi::ShowUi(const EventIAPPoolDataItem& item, bool isSelected) {
  const bool isReceived = IsReceived(item), waits = IsCanReceive(item);
  achievePointTxt->SetText(std::to_string(item.numberRequired));
  tickIcon->Object().SetActive(isReceived);
  activeIcon->Object().SetActive(isReceived || waits);
  inactiveIcon->Object().SetActive(!isReceived && !waits);
  glowEffect->Object().SetActive(waits);
  Object().SetLocalScale(isSelected ? 1.1f : 0.9f);
}

void EventIAPPoolContainer::OnCreate() {
  btnInfo->onClick.Add(this, [] {
    Open(ScreenIds::popup_info, {.title = L::popup::notice_txt(), .content = L::game_event::stack_purchase_info()});
  });
  btnClaim->onClick.Add(this, [this] { OnClickClaimReward(); });
  btnRight->onClick.Add(this, [this] { Select(current + 1); });
  btnLeft->onClick.Add(this, [this] { Select(current - 1); });
  for (std::size_t i = 0; i < cheats.size(); i++) cheats[i]->btn->onClick.Add(this, [this, i] { Select(int(i)); });
}

void EventIAPPoolContainer::ShowContainer() {
  Object().SetActive(true);
  SelectCurrentCanClaim();
  Repaint();
}

// The first that waits or isn't reached yet; without one the player stays where he looks.
void EventIAPPoolContainer::SelectCurrentCanClaim() {
  const auto& items = Table().items;
  auto next = std::ranges::find_if(items, [](const auto& item) { return !IsReceived(item); });
  if (next != items.end()) current = int(next - items.begin());
  current = std::clamp(current, 0, std::max(int(items.size()) - 1, 0));
}

void EventIAPPoolContainer::Select(int index) {
  if (index < 0 || index >= int(Table().items.size())) return;
  current = index;
  Repaint();
}

std::vector<Reward> EventIAPPoolContainer::GetReward() const {
  const EventIAPPoolDataItem& item = Table().items[std::size_t(current)];
  return IsReceived(item) ? item.rewards : WithoutOwned(item.rewards, Table().overwriteRewardItems);
}

void EventIAPPoolContainer::Repaint() {
  const auto& items = Table().items;
  if (items.empty()) return;
  const EventIAPPoolDataItem& item = items[std::size_t(current)];
  for (std::size_t i = 0; i < cheats.size(); i++) {
    cheats[i]->Object().SetActive(i < items.size());
    if (i < items.size()) cheats[i]->ShowUi(items[i], int(i) == current);
  }
  currentPointText->SetText(std::to_string(Points()));
  imgProgress->SetAmount(std::min(FilledSteps(items, Points()) / float(items.size()), 1.f));

  const bool waits = IsCanReceive(item), isFirst = current == 0, isLast = current + 1 == int(items.size());
  btnClaim->Object().SetActive(waits);
  btnDisabled->Object().SetActive(!waits);
  txtDisableButton->SetText(IsReceived(item) ? L::button::reward_video_received() : L::button::btn_claim());
  btnLeft->Object().SetActive(!isFirst);
  btnLeftDisable->Object().SetActive(isFirst);
  btnRight->Object().SetActive(!isLast);
  btnRightDisable->Object().SetActive(isLast);
  if (!gifts) gifts.emplace(*rewardsContainer);  // the page may be painted before it is first switched on
  gifts->ReturnPool();
  gifts->SetData(GetReward());
}

void EventIAPPoolContainer::OnClickClaimReward() {
  const EventIAPPoolDataItem& item = Table().items[std::size_t(current)];
  if (!IsCanReceive(item)) return;
  const std::vector<Reward> won = GrantEventRewards(GetReward(), "stack_purchase", std::to_string(item.itemId));
  Claimed().push_back(item.itemId);
  PopupUtils::ShowReward(won);
  SelectCurrentCanClaim();
  Repaint();
  Engine::Events::Emit(GamePlayEvent::OnEventIAPPoolClaim);
  Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
}

}  // namespace Drevan::EventIAPPool
