#include "game/core/app/session_manager.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ports/online.h"
#include "game/core/ports/player_state.h"

namespace Drevan {

using Engine::Events;

void SessionManager::OnUpdate() {
  const float delta = Engine::Time::Delta();
  timeCounterInGame += delta;
  TrackingOnlineTime(Port<PlayerState>::Get().OnlineTimeCount() += delta);
  CheckOnlineInGame();
}

void SessionManager::TrackingOnlineTime(float seconds) {
  PlayerState& player = Port<PlayerState>::Get();
  for (auto [milestone, told] :
       {std::pair(1500, &player.Track25MinutesOnline()), {4500, &player.Track75MinutesOnline()}}) {
    if (seconds < float(milestone) || *told) continue;
    Port<Attribution>::Get().OnlineTimeEvent(milestone);
    *told = true;
    return player.Save();
  }
}

void SessionManager::CheckOnlineInGame() {
  const int minutes = int(timeCounterInGame / 60);
  if (minutes < 1) return;
  Events::Emit(GamePlayEvent::OnReachedOnlineInGame, minutes);
  Events::Emit(GamePlayEvent::OnReachedOnlineViralEvent, float(minutes * 60));
  timeCounterInGame = 0;
}

void SessionManager::CountSessionTime() {
  PlayerState& player = Port<PlayerState>::Get();
  const int sessions = player.SessionCount()++;
  player.Save();
  if (sessions >= 5 && sessions <= 8) Port<Attribution>::Get().EndAppSessionEvent(sessions);
}

void SessionManager::OnQuit() {
  Singleton::OnQuit();
  CountSessionTime();
  Port<PlayerState>::Get().ResetSaleReminders();
}

}  // namespace Drevan
