#pragma once

#include "game/core/services/singleton.h"

namespace Drevan {

// Gives stamina back, a point after some time, also for the time that the game was closed. The launch makes one that
// stays.
class RegenStaminaController : public Singleton<RegenStaminaController> {
 public:
  void OnCreate() override;
  void OnUpdate() override;  // by the game's clock: neither pause nor speed touches it

  void CheckRegenStamina();  // what is due since the last time

 private:
  void SetTimes();  // after any change of the balance
};

}  // namespace Drevan
