#pragma once

#include "game/core/services/singleton.h"

namespace Drevan {

// Counts how long and how often the game is played. Time stands still while a battle is paused.
class SessionManager : public Singleton<SessionManager> {
 public:
  void OnUpdate() override;
  void OnQuit() override;

 private:
  void TrackingOnlineTime(float seconds);
  void CheckOnlineInGame();
  void CountSessionTime();

  float timeCounterInGame = 0;  // since the last full minute was told
};

}  // namespace Drevan
