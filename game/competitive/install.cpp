#include "game/install.h"
#include "engine/object/scenes.h"
#include "game/battle/flow/camera_controller.h"
#include "game/competitive/cup/cup_battle.h"
#include "game/competitive/lamp/hero_defense_battle.h"
#include "game/competitive/lamp/kitchen.h"
#include "game/core/app/load_scene.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

template <class Spawner, class Waves, class Battle>
static void DefineBattle(const char* scene) {
  Scenes::Define(scene, [](SceneObject& root) {
    SceneObject& battle = SceneObject::Make("game_play_controller", &root);
    SceneObject& camera = SceneObject::Make("main_camera", &battle);
    camera.SetLocalPosition({0, 0, -10});
    camera.Add<CameraController>().MyCamera().isMain = true;
    battle.Add<Spawner>();
    battle.Add<Waves>();
    battle.Add<Battle>();
  });
}

static void CheckMeals(ContentCheck& check) {
  for (int id = DefensiveBuffManager::first; id <= DefensiveBuffManager::last; id++)
    if (DefensiveBuffManager::Meal(id) && DefensiveBuffManager::Price(id) <= 0)
      check.Fault(Format("CSV/DefenseModeBuff/BuffExchangeDatabase: meal {0} has no price", id));
}

void InstallCompetitive() {
  DefineBattle<SpawnControllerDefenseMode, DefenseModeCallWave, HeroDefenseGamePlayController>(
      SceneName::HeroDefenseGamePlay);
  DefineBattle<SpawnControllerTournament, TournamentCallWave, TournamentGamePlayController>(
      SceneName::TournamentGameplay);
  ContentCheck::Add(CheckMeals);
}

}  // namespace Drevan
