#include "game/competitive/endless_battle.h"

#include "engine/events/events.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

// --- waves

void EndlessCallWave::Load(const EndlessMapData* newMap) {
  map = newMap;
  countLoop = 0;
  CallWave::Load({});
}

int EndlessCallWave::GetMaxWave() const {
  return map ? int(map->GetMapData().Size()) + countLoop * int(map->GetMapLoopData().Size()) : 0;
}

// All rounds share the map's own entries.
const std::vector<WaveInfo>& EndlessCallWave::Entries(int wave) const {
  static const std::vector<WaveInfo> none;
  if (!map || wave < 0) return none;
  const WavesByNumber &first = map->GetMapData(), &loop = map->GetMapLoopData();
  const int after = wave - int(first.Size());
  const WavesByNumber& waves = after < 0 ? first : loop;
  if (waves.Size() == 0) return none;
  auto at = waves.begin();
  for (int left = after < 0 ? wave : after % int(loop.Size()); left > 0; left--) ++at;
  return at->value;
}

void EndlessCallWave::OnWaveSpawned() {
  if (CurrWave() >= GetMaxWave() - 1) {
    if (!map || map->GetMapLoopData().Size() == 0) return Engine::Events::Emit(GamePlayEvent::OnEndSpawn);
    countLoop++;
  }
  WaitToNextWave();
}

void EndlessCallWave::MakeRoomFor(int wave) {
  const int loop = map ? int(map->GetMapLoopData().Size()) : 0, after = map ? wave - int(map->GetMapData().Size()) : -1;
  countLoop = loop > 0 && after >= 0 ? after / loop + 1 : 0;
}

// --- enemies

EnemyBase* EndlessSpawnController::SpawnEnemy(int enemyId, int lineId) {
  EnemyBase* enemy = SpawnControllerBase::SpawnEnemy(enemyId, lineId);
  if (enemy) Grow(*enemy, Growth(), Object().Get<EndlessCallWave>()->CountLoop());
  return enemy;
}

void EndlessSpawnController::Grow(EnemyBase& enemy, const TournamentEnemyConfig& ratios, int rounds) {
  if (rounds < 1) return;
  const std::pair<RPGStatType, float> stats[] = {{RPGStatType::Armor, ratios.armorRatioIncrease},
                                                 {RPGStatType::Damage, ratios.damageRatioIncrease},
                                                 {RPGStatType::Health, ratios.hpRatioIncrease},
                                                 {RPGStatType::Resistance, ratios.resistanceRatioIncrease},
                                                 {RPGStatType::CritDamage, ratios.critDamageRatioIncrease}};
  for (const auto& [stat, ratio] : stats)
    if (const RPGStat* has = enemy.Stats().GetStat(stat))
      enemy.Stats().SetBase(stat, has->StatBaseValue() * std::pow(1 + ratio, float(rounds)));
}

}  // namespace Drevan
