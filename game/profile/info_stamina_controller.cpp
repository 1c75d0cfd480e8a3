#include "game/profile/info_stamina_controller.h"

#include "engine/events/events.h"
#include "engine/widgets/input.h"
#include "game/core/events/game_play_event.h"
#include "game/profile/day.h"
#include "game/profile/regen_stamina_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

void InfoStaminaController::OnEnable() {
  ShowUi();
  Engine::Events::Listen(GamePlayEvent::OnMoneyChange(ResourceType::Money, MoneyType::Stamina), this,
                         &InfoStaminaController::ShowUi);
}

void InfoStaminaController::OnDisable() { Engine::Events::StopAll(this); }

void InfoStaminaController::ShowUi() {
  const RegenStaminaData& times = *User().regenStamina;
  auto show = [](const Engine::Ref<TimeRemainUi>& label, std::int64_t time) {
    if (!label) return;
    if (SecondsUntil(time) > 0) return label->SetTimeRemain(SecondsUntil(time));
    label->StopUpdateTimeRemain();
    label->SetText(TimeManager::FormatSecondsToHHMMSS(0));
  };
  show(timeRemainFull, times.timeRegenFullSeconds);
  show(timeRemainNext, times.nextTimeRegenSeconds);
  // As a part of another window it has nothing to say then.
  if (!bgr) Object().Get<Engine::Widget>()->SetAlpha(SecondsUntil(times.timeRegenFullSeconds) > 0 ? 1 : 0);
}

void InfoStaminaController::OnUpdate() {
  if (bgr && Engine::Input::IsDown() && !bgr->OnScreen().Contains(Engine::Input::Pointer())) Object().SetActive(false);
}

}  // namespace Drevan
