#include "engine/draw/graphics.h"
#include "engine/draw/raster.h"
#include "engine/motion/stage.h"
#include "engine/program/bench.h"
#include "engine/time/frame.h"
#include "engine/widgets/canvas.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/hud/spell_bar.h"
#include "game/battle/towers/building.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/app/load_scene.h"

namespace Drevan {

using namespace Engine;

static constexpr float delta = 1 / 60.f;

static void Frames(int count) {
  while (count-- > 0) Frame::Run(delta);
}

// The first stage, full of enemies that don't fall, with the spell book open.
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
    Building& tower = Building::SpawnTower(id, spot->Position().Flat());
    tower.InitTower(id, spot->pointRallyDefault);
    spot->Build(tower);
    id = id == 2004 ? 2001 : id + 1;
  }
  for (int i = 0; i < enemies; i++) {
    EnemyBase* enemy = SpawnControllerBase::Instance()->SpawnEnemy(i % 3 ? 3001 : 3002, 0);
    enemy->Stats().SetBase(RPGStatType::Health, 1e9f);
    Frames(12);
  }
  Scenes::Find<SpellBarController>()->OpenSpellBook();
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

// What the processor spends on a picture of it where no graphics card draws, all cores together.
static double MeasurePicture(bool halves) {
  MeasureScreen();
  const Vec2 before = Glass::Size(), screen{1920, 1080};
  Glass::Set(screen);
  Frame::Run(delta);
  if (halves) Glass::Set(screen / 2);
  Graphics& graphics = Graphics::Get();
  DrawList list(graphics.pictures);
  Stage::Draw(list, Camera::OfWorld()->Lens());
  const std::size_t world = halves ? list.Commands().size() : 0;
  Glass::Set(screen);
  Canvas::DrawAll(list);
  Bitmap picture(int(screen.x), int(screen.y));
  Rasterise(list, graphics.stamps, picture, world);  // also draws what it shows for the first time
  constexpr int frames = 30;
  const std::clock_t start = std::clock();
  for (int i = 0; i < frames; i++) Rasterise(list, graphics.stamps, picture, world);
  Glass::Set(before);
  return double(std::clock() - start) * 1000 / CLOCKS_PER_SEC / frames;
}

[[maybe_unused]] static const bool added = [] {
  Bench::Add("battle_screen", "ms", 4, MeasureScreen);
  Bench::Add("picture_1080", "ms", 60, [] { return MeasurePicture(false); });
  Bench::Add("picture_1080_low", "ms", 30, [] { return MeasurePicture(true); });
  return true;
}();

}  // namespace Drevan
