#include "game/battle/enemies/caged_digger.h"

#include "engine/motion/skeleton.h"
#include "engine/time/routine.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/enemy_base.h"

namespace Drevan {

using namespace Engine;

struct EnemyData3029Skill2 {
  int level = 0, waveAppear = 0;
};
RECORD(EnemyData3029Skill2, level, waveAppear)

struct EnemyData3029 : EnemyData {
  std::vector<EnemyDig> skill1;
  std::vector<EnemyData3029Skill2> skill2;
};
RECORD_OF(EnemyData3029, EnemyData, skill1, skill2)

void CagedDigger::OnEnable() { Run(BreakOut()); }

static int WaveOfFreedom() {
  return SkillRow<EnemyData3029Skill2>(CagedDigger::id, GamePlayControllerBase::Instance()->ModeId + 1).waveAppear;
}

Routine CagedDigger::BreakOut() {
  static const EffectLink breaks("Enemy/3029_break_cage"), sand("Enemy/3029_appear");
  constexpr float breakTime = 1.167f, digTime = 0.7f, wayTime = 0.55f;  // the last one under the ground
  co_await Until([] { return CallWave::Instance() && CallWave::Instance()->waveChanged.Value() >= WaveOfFreedom(); });
  Skeleton& figure = *Get<Skeleton>();
  const Vec2 place = Position().Flat();
  figure.Set(0, "break_cage", false);
  breaks.Show(place);
  co_await Wait(breakTime);
  figure.Set(0, "idle_to_move_under", false);
  sand.Show(place);
  co_await Wait(digTime);
  figure.isShown = false;
  co_await Wait(wayTime);
  SpawnControllerBase& spawner = *SpawnControllerBase::Instance();
  const Map::LineController* way = spawner.MapController->Line(line);
  EnemyBase* freed = way ? spawner.SpawnEnemy(id, place, way, way->CalculateRemainPathWayPoints(place)) : nullptr;
  if (freed) freed->EnableColliderImmediate();
  Object().SetActive(false);
}

}  // namespace Drevan
