#include "game/core/ui/small_widgets.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "engine/time/frame.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/input.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/text/localization.h"
#include "game/core/time/time_manager.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/update/coroutine_utils.h"
#include "game/localization_catalogue/common.h"

namespace Drevan {

using namespace Engine;

void LocalizeUi::OnEnable() {
  auto* label = Get<Label>();
  if (!label) return;
  std::string text = Localization::Current().Get(category, keyLocalize);
  label->SetText(isUpper ? ToUpper(text) : text);
}

std::string NoticeItem::EventOf(BadgeType type, bool shows) {
  return (shows ? "Enable_" : "Disable_") + std::string(NameOf(type));
}

void NoticeItem::OnEnable() {
  for (bool shows : {true, false}) Events::Listen(EventOf(type, shows), this, [this, shows] { Show(shows); });
}

void NoticeItem::OnDisable() { Events::StopAll(this); }

void NoticeItem::Show(bool shows) {
  Status = shows;
  icon->Object().SetActive(shows);
}

bool PressedByKeys::WentDown() {
  return Input::AreWidgetsOn() &&
         (Input::WentDown("Space") || Input::WentDown("Return") || Input::WentDown("Keypad Enter"));
}

void PressedByKeys::OnUpdate() {
  if (!WentDown()) return;
  auto* button = Get<Button>();
  const Vec2 middle = button->OnScreen().Middle();
  const auto under = Input::Under(middle);
  if (under.empty() || under.front() != button) return;
  button->OnPointerDown(middle);
  button->OnPointerUp(middle);
  button->OnPointerClick(middle);
}

void TimeRemainUi::SetTimeRemain(std::int64_t seconds, TimeRemainFormatType type, std::function<void()> cbEndTime) {
  StopUpdateTimeRemain();
  if (!timeLb) timeLb = Get<Label>();  // most stand on the label that they write
  timeRemain = seconds;
  formatType = type;
  callbackWhenEndTime = std::move(cbEndTime);
  if (seconds < 0) return;
  // It goes on while the label is only covered.
  if (CoroutineUtils* host = CoroutineUtils::Instance()) running = host->StartCoroutine(CountDown());
}

void TimeRemainUi::StopUpdateTimeRemain() { running.Stop(); }

// By the clock, which goes on while the machine sleeps.
Routine TimeRemainUi::CountDown() {
  const std::int64_t end = TimeManager::NowInSeconds() + timeRemain;
  for (;; timeRemain = std::max<std::int64_t>(end - TimeManager::NowInSeconds(), 0)) {
    if (timeLb) SetText(TimeText());
    if (timeRemain <= 0) break;
    co_await WaitReal(1);
  }
  if (auto done = std::exchange(callbackWhenEndTime, nullptr)) done();  // it may start the next countdown
}

std::string TimeRemainUi::TimeText() const {
  std::string text;
  switch (formatType) {
    case TimeRemainFormatType::AutoDetect: {
      auto [time, isShort] = TimeManager::FormatByAutoDetect(timeRemain);
      text = isShort ? "<color=#E91B24>" + time + "</color>" : time;
      break;
    }
    case TimeRemainFormatType::Hhmmss:
      text = TimeManager::FormatSecondsToHHMMSS(timeRemain);
      break;
    case TimeRemainFormatType::Ddhhmmss:
      text = TimeManager::FormatSecondsToDdhhmmss(timeRemain, L::common::format_day(), L::common::format_hour(),
                                                  L::common::format_minutes(), L::common::format_seconds());
      break;
  }
  return formatContent.empty() ? text : Phrase(formatContent, text);
}

void TimeRemainUi::SetText(const std::string& text) { timeLb->SetText(text); }
void TimeRemainUi::SetActiveText(bool isActive) { timeLb->Object().SetActive(isActive); }

void Rotate::OnUpdate() {
  angle = std::fmod(angle + 100 * Time::Delta(), 360.f);
  Object().SetLocalScale({std::cos(angle * degree), Object().LocalScale().y});
}

void UIPopupSfxPlayer::OnCreate() {
  auto* window = Get<IUIScreenController>();
  if (!window) return;
  window->InTransitionFinished.Add(this, [](auto&) { Sound::Play(SoundConstant::POPUP_OPEN); });
  window->CloseRequest.Add(this, [](auto&) { Sound::Play(SoundConstant::POPUP_CLOSE); });
}

}  // namespace Drevan
