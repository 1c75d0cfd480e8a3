#include "game/events/tea.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/time/time_manager.h"
#include "game/localization_catalogue/game_event.h"
#include "game/profile/events/tea.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"
#include "game/quests/event_books.h"
#include "game/quests/quest_manager.h"

namespace Drevan {

int ItemQuestOnlineTimeCheckin::Done(const QuestItem& quest) const {
  return quest.questUserData ? int(std::min<std::int64_t>(quest.questUserData->durationTime, NeedOf(quest))) : 0;
}

std::string ItemQuestOnlineTimeCheckin::Write(int seconds) const { return TimeManager::FormatSecondsToHHMMSS(seconds); }

void ViralOnlineCheckInContainer::OnEnable() {
  Engine::Events::Listen(GamePlayEvent::OnUpdateViralOnlineEvent, this, [this] { Refresh(); });
}

void ViralOnlineCheckInContainer::OnDisable() { Engine::Events::StopAll(this); }

void ViralOnlineCheckInContainer::Refresh() {
  EventQuestPage::Refresh();
  timeCountDown->SetTimeRemain(ViralOnlineUserData::GetTimeRemainResetNewDay(),
                               TimeRemainUi::TimeRemainFormatType::Hhmmss);
  ViralOnlineUserData& state = UserEvents().Get<ViralOnlineUserData>();
  if (std::exchange(state.usedToOpen, true)) return;
  Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
}

QuestItems ViralOnlineCheckInContainer::Quests() const {
  const auto* book = QuestManager::Instance().GetQuest<OnlineTimeCheckinEvent>();
  return book ? book->GetAllQuests() : QuestItems();
}

std::string ViralOnlineCheckInContainer::Rules() const { return L::game_event::viral_information(); }

}  // namespace Drevan
