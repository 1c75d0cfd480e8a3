#include "engine/draw/graphics.h"
#include "engine/motion/stage.h"
#include "engine/program/bench.h"
#include "engine/time/frame.h"
#include "engine/widgets/canvas.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/towers/building.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/app/load_scene.h"

namespace Drevan {

using namespace Engine;

static constexpr float delta = 1 / 60.f;

static void Frames(int count) {
  while (count-- > 0) Frame::Run(delta);
}

// The first stage, full of enemies that don't fall.
static void FillBattle(int enemies) {
  Scenes::Load(SceneName::Start);
  Frames(60);
  BattleEntry::gameMode = GameMode::CampaignMode;
  BattleEntry::CampaignId = 0;
  BattleEntry::heroList = {1001};
  LoadSceneUtils::LoadScene(SceneName::GamePlay);
  Frames(240);
  int id = 2001;
  for (TowerPointController* spot : Scenes::FindAll<TowerPointController>()) {
    Building& tower = Building::Spawn(id, spot->Position().Flat());
    tower.InitTower(id, spot->pointRallyDefault);
    spot->Build(tower);
    id = id == 2004 ? 2001 : id + 1;
  }
  for (int i = 0; i < enemies; i++) {
    EnemyBase* enemy = SpawnControllerBase::Instance()->SpawnEnemy(i % 3 ? 3001 : 3002, 0);
    enemy->Stats().SetBase(RPGStatType::Health, 1e9f);
    Frames(12);
  }
}

// A frame, up to the finished list of what is drawn.
static double MeasureScreen() {
  static bool isFull = false;
  if (!std::exchange(isFull, true)) FillBattle(60);
  constexpr int frames = 60;
  DrawList list(Graphics::Get().pictures);
  return Bench::Milliseconds([&] {
           for (int i = 0; i < frames; i++) {
             Frame::Run(delta);
             list.Clear();
             Stage::Draw(list, Camera::OfWorld()->Lens());
             Canvas::DrawAll(list);
           }
         }) /
         frames;
}

[[maybe_unused]] static const bool added = (Bench::Add("battle_screen", "ms", 4, MeasureScreen), true);

}  // namespace Drevan
