#include "game/install.h"

#include "engine/base/json.h"
#include "engine/program/drive.h"
#include "engine/time/frame.h"
#include "engine/widgets/input.h"
#include "game/core/app/game_launch.h"
#include "game/core/ui/ui_frame.h"
#include "game/tutorial/lesson_driver.h"
#include "game/tutorial/tutorial_manager.h"
#include "game/tutorial/tutorial_ui.h"

namespace Drevan {

using namespace Engine;

// Taps what the hand shows, Next or Go, once a second, and puts away what else opens.
class ObedientPlayer final : public Component {
 public:
  void OnUpdate() override {
    auto* layer = TutorialUI::Instance();
    if (!layer || Time::RealNow() < next) return;
    next = Time::RealNow() + 1;
    const DialogUI& dialog = layer->Dialog();
    const Widget* target = dialog.goGotoBtnContent->IsActive() ? dialog.gotoBtn.Get() : dialog.nextBtn.Get();
    if (!dialog.IsShowing()) target = layer->Focus().Target();
    const auto* window = UIFrame::Instance()->CurrentWindow();
    const bool isNews = window && (window->ScreenId.find("popup_") + 1 || window->ScreenId.find("reward") + 1);
    if (!target && isNews && window->IsVisible()) UIFrame::Instance()->CloseCurrentWindow();
    if (!target) return;
    using Kind = InputEvent::Kind;
    for (const Kind kind : {Kind::PointerMove, Kind::PointerDown, Kind::PointerUp})
      Input::GetWindow()->Inject({.kind = kind, .at = target->OnScreen().Middle()});
  }

 private:
  double next = 0;
};

static std::string Answer() {
  const auto* layer = TutorialUI::Instance();
  TutorialManager& manager = *TutorialManager::Instance();
  JsonWriter json;
  json.BeginObject();
  json.Key("step").Value(manager.Running() ? manager.Running()->tutorialId : -1);
  json.Key("teaches").Value(manager.IsTeaching());
  json.Key("shows").Value(layer && layer->IsInTutorial());
  json.EndObject();
  return json.Take();
}

// "lessons": the player is taught, as outside of scripts. "obey": he does what he is told from now on. "print lesson"
// says where he is.
void InstallTutorial(bool isScripted) {
  if (!isScripted) return GameLaunch::AddStep(GameLaunch::Order::Session, "lessons", LessonDriver::Start);
  Drive::AddCommand("lessons", [](auto) { LessonDriver::Start(); });
  Drive::AddCommand("obey",
                    [](auto) { Scenes::Persist(SceneObject::Make("obedient").Add<ObedientPlayer>().Object()); });
  Drive::AddWord("lesson", Answer);
}

}  // namespace Drevan
