#include "game/tutorial/obedient_player.h"

#include <cstdio>

#include "engine/time/frame.h"
#include "engine/widgets/finder.h"
#include "engine/widgets/input.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/players/sensible_player.h"
#include "game/core/ui/ui_frame.h"
#include "game/tutorial/tutorial_manager.h"
#include "game/tutorial/tutorial_ui.h"

namespace Drevan {

using namespace Engine;

static constexpr int buildsAlone = 404;  // before the third battle

static void Tap(Vec2 at) {
  using Kind = InputEvent::Kind;
  for (const Kind kind : {Kind::PointerMove, Kind::PointerDown, Kind::PointerUp})
    Input::GetWindow()->Inject({.kind = kind, .at = at});
}

void ObedientPlayer::OnUpdate() {
  const TutorialBase* running = TutorialManager::Instance()->Running();
  if (const int now = running ? running->tutorialId : -1; now != step && (step = now) >= 0)
    std::printf("%4.0f s: step %d\n", Time::RealNow(), step);
  if (auto* battle = GamePlayControllerBase::Instance()) {
    const bool isFree =
        !running && (battle->State == GamePlayState::Called || !TutorialManager::Instance()->IsTeaching());
    battle->Object().GetOrAdd<SensiblePlayer>().SetEnabled(quiet > 1 && (isFree || step == buildsAlone));
  }
  if (Time::RealNow() < next) return;
  next = Time::RealNow() + 1;
  const auto* layer = TutorialUI::Instance();
  if (!layer || !layer->IsInTutorial() || layer->IsCovered(layer->Focus().Target())) {
    if (++quiet > 2) PlayOn();
    return;
  }
  quiet = 0;
  // He goes by what he sees, whatever the lesson meant to show.
  const Widget* target = layer->Focus().Target();
  for (const Button* button : {layer->Dialog().nextBtn.Get(), layer->Dialog().gotoBtn.Get()})
    if (Finder::CanTap(*button)) target = button;
  if (target && Finder::CanTap(*target)) Tap(target->OnScreen().Middle());
}

void ObedientPlayer::PlayOn() {
  const UIFrame* frame = UIFrame::Instance();
  if (!frame || frame->IsLoading || frame->GetCurrentScreenId() == ScreenIds::game_play) return;
  for (const char* way :
       {"Continue", "Tap to close", "OK", "btnTapToStart", "btnStart", "btnNextStage", "btnHome", "btnPlay"})
    if (const Finder::Found found = Finder::ToTap(way); found.widget) return quiet = 0, Tap(found.at);
  quiet = 0;
  for (const auto kind : {InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp})
    Input::GetWindow()->Inject({.kind = kind, .text = "Escape"});
}

}  // namespace Drevan
