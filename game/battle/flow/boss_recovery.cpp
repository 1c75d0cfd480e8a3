#include "game/battle/flow/boss_recovery.h"

#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/flow/wave_boss.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/data/bosses.h"
#include "game/data/skill_rows.h"

namespace Drevan {

using namespace Engine;

namespace {

constexpr Vec2 nowhere{-1000, -1000};  // until his phase puts him on the map

struct Row {
  int world, stage, boss;
  int wave;                   // from which on he must be there
  std::optional<Vec2> place;  // none: where the map has him
  int line;                   // that he walks, or -1
};
const Row rows[] = {
    {1, 19, 3038, 9, nowhere, -1},
    {1, 9, 3037, 7, {}, 1},
    {0, 19, 3020, 9, {}, -1},
};

// A boss without a class of his own would only walk the lines, and never come from where he waits.
bool HasPhases(int id) {
  const Template* boss = ResourceUtils::GetUnitPrefab(std::to_string(id));
  return boss && boss->Pattern().Get<WaveBoss>();
}

EnemyBase* FindEnemy(int id) {
  for (EnemyBase* enemy : Scenes::FindAll<EnemyBase>())
    if (enemy->Id() == id) return enemy;
  return nullptr;
}

void RestoreBoss(const Row& row, int wave) {
  if (!HasPhases(row.boss)) return;
  EnemyBase* boss = FindEnemy(row.boss);
  const auto* phases = dynamic_cast<WaveBoss*>(boss);
  if (boss ? !phases || phases->IsInFirstPhase() : wave != row.wave) return;
  SpawnControllerBase& spawner = *SpawnControllerBase::Instance();
  if (boss) {
    spawner.OnEnemyLeft(*boss);
    Pool::Despawn(boss->Object());
  }
  const Map::MapController& map = *spawner.MapController;
  const Map::LineController* line = map.Line(row.line);
  boss = line ? spawner.SpawnEnemy(row.boss, row.line)
              : spawner.SpawnEnemy(row.boss, row.place.value_or(map.Boss().place), nullptr, {});
  if (auto* fresh = dynamic_cast<WaveBoss*>(boss)) fresh->PhaseChangeHandle(wave + 1);
}

}  // namespace

void BossRecovery::Restore() {
  const MapCampaignInfo& map = *GamePlayData::Instance().CurrentMapCampaign;
  const int wave = CallWave::Instance()->CurrWave();
  SpawnControllerBase& spawner = *SpawnControllerBase::Instance();
  for (const Row& row : rows)
    if (row.world == map.worldId && row.stage == map.stageId) RestoreBoss(row, wave);
  if (wave != 9) return;
  if (map.worldId == 0 && map.stageId == 9 && HasPhases(3017) && !FindEnemy(3017))
    for (const Map::MapFile::Boss& follower : spawner.MapController->Boss().followers)
      spawner.SpawnEnemy(follower.id, follower.place, spawner.MapController->Line(follower.line), {});
  if (map.worldId == 1 && map.stageId == 19 && HasPhases(3038) && !FindEnemy(30351)) {
    const auto& phase = SkillRow<EnemyData3035Stage20Phase2>(3035, map.modeId + 1);
    for (int line : {phase.lineMiniBoss1, phase.lineMiniBoss2})
      if (EnemyBase* enemy = spawner.SpawnEnemy(3035, line)) enemy->EnableColliderImmediate();
  }
}

}  // namespace Drevan
