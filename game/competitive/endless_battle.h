#pragma once

#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/data/competitive.h"

namespace Drevan {

// Waves without end: after a map's last one its loop waves come, again and again.
class EndlessCallWave : public CallWave {
 public:
  static EndlessCallWave& Running() { return static_cast<EndlessCallWave&>(*Instance()); }
  int CountLoop() const { return countLoop; }  // how often the loop waves have begun
  int GetMaxWave() const override;             // grows with each round
  const std::vector<WaveInfo>& Entries(int wave) const override;

 protected:
  void Load(const EndlessMapData* newMap);  // with none there are no waves
  void OnWaveSpawned() override;
  void MakeRoomFor(int wave) override;

 private:
  const EndlessMapData* map = nullptr;
  int countLoop = 0;
};

// Enemies of the later rounds are stronger.
class EndlessSpawnController : public SpawnControllerBase {
 public:
  using SpawnControllerBase::SpawnEnemy;
  EnemyBase* SpawnEnemy(int enemyId, int lineId) override;

  // What an enemy is like after so many rounds, in place of what its table says.
  static void Grow(EnemyBase& enemy, const TournamentEnemyConfig& ratios, int rounds);

 protected:
  virtual const TournamentEnemyConfig& Growth() const = 0;  // of each round
};

}  // namespace Drevan
