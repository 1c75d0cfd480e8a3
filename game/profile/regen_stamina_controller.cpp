#include "game/profile/regen_stamina_controller.h"

#include "engine/base/log.h"
#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/data/reward.h"
#include "game/data/shop.h"
#include "game/profile/day.h"
#include "game/profile/regen_stamina_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

namespace {

const StaminaData::Stamina& Rules() {
  return GameContainer::Instance().Get<StaminaDataBase>().GetConfig().GetDataConfig();
}

std::int64_t Missing() { return Rules().maxStamina - User().GetMoney(MoneyType::Stamina); }

void Refill(std::int64_t points) {
  Reward::AddToUserData({ResourceType::Money, MoneyType::Stamina, int(points)}, "home");
}

}  // namespace

void RegenStaminaController::OnCreate() {
  Engine::Events::Listen(GamePlayEvent::OnAddMoney(ResourceType::Money, MoneyType::Stamina), this,
                         &RegenStaminaController::SetTimes);
  Engine::Events::Listen(GamePlayEvent::OnSubMoney(ResourceType::Money, MoneyType::Stamina), this,
                         &RegenStaminaController::SetTimes);
  Engine::Events::Listen(GamePlayEvent::OnLoadDataSuccess, this, &RegenStaminaController::CheckRegenStamina);
  CheckRegenStamina();
}

void RegenStaminaController::OnUpdate() {
  std::int64_t next = User().regenStamina->nextTimeRegenSeconds;
  // The next point is never further away than it takes: the clock was set back then.
  if (next > 0 && (SecondsUntil(next) <= 0 || SecondsUntil(next) > Rules().timeRecovery)) CheckRegenStamina();
}

void RegenStaminaController::CheckRegenStamina() {
  RegenStaminaData& times = *User().regenStamina;
  std::int64_t now = TimeManager::NowInSeconds(), missing = Missing();
  if (missing > 0 && times.timeStart > 0) {
    times.timeStart = std::min(times.timeStart, now);  // the clock may have been ahead
    std::int64_t points = (now - times.timeStart) / std::max<std::int64_t>(Rules().timeRecovery, 1);
    times.timeStart += points * Rules().timeRecovery;
    if (points > 0) {
      Engine::Log::Info("staminaReceive = " + std::to_string(points));
      Refill(std::min(points, missing));
    }
  } else if (missing >= Rules().maxStamina && missing > 0) {
    Refill(missing);  // a new player begins with all of it
  }
  SetTimes();
}

void RegenStaminaController::SetTimes() {
  UserData& user = User();
  std::int64_t missing = Missing(), rest = Rules().timeRecovery;
  if (missing <= 0) return user.StopRegenStamina();
  const std::int64_t& start = user.regenStamina->timeStart;
  if (start < 1) user.SetTimeStartRegenStamina(TimeManager::NowInSeconds());
  user.UpdateNextTimeRegenStamina(start + rest);
  user.UpdateTimeFullRegenStamina(start + missing * rest);
}

}  // namespace Drevan
