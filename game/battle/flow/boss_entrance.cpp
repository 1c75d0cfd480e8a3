#include "game/battle/flow/boss_entrance.h"

#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/cut_scene.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/flow/wave_boss.h"
#include "game/battle/units/enemy_base.h"
#include "game/data/bosses.h"
#include "game/data/skill_rows.h"

namespace Drevan {

using namespace Engine;

static int WaveOf3037(int level) { return SkillRow<EnemyData3037TriggerPhase>(3037, level).waveTriggerPhase1; }

struct BossEntrance::Way {
  int boss;
  int (*wave)(int level) = nullptr;  // with which he comes, counted from 1; none: he is there from the start
  float delay = 0;                   // seconds
  const char* cutScene = nullptr;
};

const BossEntrance::Way* BossEntrance::Find(int boss) {
  static const Way ways[] = {
      {.boss = 3017, .wave = [](int) { return 5; }, .cutScene = "awaken_3017"},
      {.boss = 3020},
      {.boss = 3037, .wave = WaveOf3037, .cutScene = "summon_3037"},
      {.boss = 3038, .delay = 1.5f, .cutScene = "summon_3038"},
  };
  const auto found = std::ranges::find(ways, boss, &Way::boss);
  return found == std::end(ways) ? nullptr : found;
}

void BossEntrance::OnStart() {
  const Map::MapFile::Boss& boss = Get<Map::MapController>()->Boss();
  const Way* way = Find(boss.id);
  if (!way || BattleEntry::gameMode != GameMode::CampaignMode) return;
  // They are a part of the map: no victory waits for them.
  SpawnControllerBase& spawner = *SpawnControllerBase::Instance();
  for (const Vec2 place : boss.loaders)
    if (EnemyBase* loader = spawner.SpawnEnemy(30351, place, nullptr, {})) spawner.OnEnemyLeft(*loader);
  if (!way->wave) return void(GamePlayControllerBase::RunInBattle(Enter(*way)));
  const int wave = way->wave(GamePlayControllerBase::Instance()->ModeId + 1);
  CallWave::Instance()->startSpawnWave.Add(this, [this, way, wave, hasCome = false](int now) mutable {
    if (now == wave && !std::exchange(hasCome, true)) GamePlayControllerBase::RunInBattle(Enter(*way));
  });
}

Routine BossEntrance::Enter(const Way& way) {
  const Vec2 place = Get<Map::MapController>()->Boss().place;
  if (way.delay > 0) co_await Wait(way.delay);
  if (way.cutScene) {
    Routine scene = ShowCutScene(way.cutScene);
    co_await scene;
  }
  SpawnControllerBase* spawner = SpawnControllerBase::Instance();
  if (!spawner) co_return;
  // The wave that he comes with has begun by now.
  const int wave = CallWave::Instance()->CurrWave() + 1;
  auto* phases = dynamic_cast<WaveBoss*>(spawner->SpawnEnemy(way.boss, place, nullptr, {}));
  if (phases && wave > 0) phases->PhaseChangeHandle(wave);
}

}  // namespace Drevan
