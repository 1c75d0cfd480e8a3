#include "game/battle/hud/leave_battle.h"

#include "engine/time/frame.h"
#include "engine/widgets/controls.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/core/app/load_scene.h"

namespace Drevan {

void LeaveBattle(PlayMode playMode, std::function<void()> then) {
  BattleEntry::playMode = playMode;
  Engine::Time::SetScale(1);
  LoadSceneUtils::LoadScene(SceneName::Start, std::move(then));
}

void WriteButtonsInCapitals(Engine::SceneObject& window) {
  for (Engine::Button* button : window.GetAllInChildren<Engine::Button>(Engine::Search::All))
    if (Engine::Label* label = button->GetLabel()) label->SetCapitals(true);
}

void GoOnAfterResult() {
  Engine::Time::SetScale(1);
  if (auto* battle = GamePlayControllerBase::Instance()) battle->IsPause = false;
}

void LeaveBattleTo(const AnyScreen& screen, std::shared_ptr<Corvel::UIFramework::IScreenProperties> properties) {
  BattleEntry::RequestScreenOpenOnMenu =
      std::make_shared<RequestScreenOpen>(RequestScreenOpen{screen.path, std::move(properties)});
  LeaveBattle(PlayMode::None);
}

}  // namespace Drevan
