#include "game/install.h"

#include "engine/base/json.h"
#include "engine/program/drive.h"
#include "game/core/app/game_launch.h"
#include "game/core/assets/content_check.h"
#include "game/data/game_container.h"
#include "game/tutorial/lesson_driver.h"
#include "game/tutorial/lessons.h"
#include "game/tutorial/obedient_player.h"
#include "game/tutorial/tutorial_manager.h"
#include "game/tutorial/tutorial_ui.h"

namespace Drevan {

using namespace Engine;

static std::string Answer() {
  const auto* layer = TutorialUI::Instance();
  TutorialManager& manager = *TutorialManager::Instance();
  JsonWriter json;
  json.BeginObject();
  json.Key("step").Value(manager.Running() ? manager.Running()->tutorialId : -1);
  json.Key("teaches").Value(manager.IsTeaching());
  json.Key("shows").Value(layer && layer->IsInTutorial());
  int known = 0;
  for (const int group : GameContainer::Instance().GetTutorialData().CalculateAnyGroups())
    known += manager.CheckCompleteGroupTutorial(group);
  json.Key("known").Value(known);
  json.EndObject();
  return json.Take();
}

// "lessons": the player is taught, as outside of scripts. "obey": he does what he is told from now on; "obey reading":
// and reads it first. "print lesson" says where he is.
void InstallTutorial(bool isScripted) {
  ContentCheck::Add([](ContentCheck& check) { CheckLessons(GameContainer::Instance().GetTutorialData(), check); });
  if (!isScripted) return GameLaunch::AddStep(GameLaunch::Order::Session, "lessons", LessonDriver::Start);
  Drive::AddCommand("lessons", [](auto) { LessonDriver::Start(); });
  Drive::AddCommand("obey", [](std::span<const std::string> words) {
    auto& player = SceneObject::Make("obedient").Add<ObedientPlayer>();
    player.reads = !words.empty();
    Scenes::Persist(player.Object());
  });
  Drive::AddWord("lesson", Answer);
}

}  // namespace Drevan
