#include "game/events/common/event_window.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/profile/daily_pass.h"

namespace Drevan {

Engine::Routine WatchMidnight(std::function<void()> newDay) {
  for (;;) {
    co_await Engine::WaitReal(1);
    if (!RunDailyPass()) continue;
    newDay();
    Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
  }
}

void EventWindow::OnEnable() {
  Run(WatchMidnight([this] { tabsManager->Reload(); }), Engine::Scope::Active);
}

void EventTimeTab::SetTabActiveChangeImg(bool isActive) {
  timeRemainUi->SetTimeRemain(SecondsLeft(), TimeRemainUi::TimeRemainFormatType::AutoDetect,
                              [] { Engine::Events::Emit(GamePlayEvent::OnUpdateSaleBundle); });
  TabButton::SetTabActiveChangeImg(isActive);
}

}  // namespace Drevan
