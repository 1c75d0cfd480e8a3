#pragma once

#include "engine/time/routine.h"
#include "game/core/events/observables.h"
#include "game/core/services/singleton.h"
#include "game/data/campaign.h"

namespace Drevan {

// Runs a battle's waves: the player or the clock calls one, its enemies come line by line, and then the next one may be
// called. Waves count from 0. What comes after the last one is up to each mode.
class CallWave : public Singleton<CallWave> {
 public:
  ObservableProperty<int> waveChanged{1};  // as the player counts them
  Engine::Signal<int> startSpawnWave;      // by that same number
  Engine::Signal<> onFinalWave;
  Engine::Signal<const std::vector<int>&> onShowNewEnemy;  // whom the player never met before

  int CurrWave() const { return _currWave; }  // -1 before the first
  virtual int GetMaxWave() const { return int(_dictMapData.Size()); }
  bool HasSpawnedAll() const { return _currWave >= 0 && _currWave == GetMaxWave() - 1 && _numberLineSpawnEnemy == 0; }
  virtual const std::vector<WaveInfo>& Entries(int wave) const;  // none for one that there isn't
  Engine::Dict<int, int> GetListEnemyInLane(int laneId) const;   // of the next wave: the enemy's id to how many

  virtual void Execute() { StartWave(); }  // calls the next wave
  void DecreaseWave() { _currWave--; }     // the next call brings the present one again
  void CheatWaveSpace(int targetWave);     // this one comes at once

  // The player may call the first wave, and each further one while it is waited for; that pays by the seconds saved.
  bool CanCallEarly() const { return _currWave < 0 || waitsSince; }
  bool CallEnemyEarly();  // false when he can't
  int Cooldown() const;   // whole seconds until the next one comes by itself; 0 when nobody waits
  virtual int GoldForEarlyCall() const { return Cooldown() * 3; }

  void TrackingFinalWaveEnd() { TrackingWaveEnd(_currWave + 1); }

  void OnDisable() override { CancelAllDelay(); }

 protected:
  CallWave() = default;
  void Load(WavesByNumber waves);
  void StartWave();
  void StartWaveLater(float seconds);
  void WaitToNextWave();
  virtual void MakeRoomFor(int /*wave*/) {}  // where rounds follow each other
  virtual void SplitGold(const std::vector<WaveInfo>& entries) = 0;
  virtual void OnWaveSpawned() = 0;

  WavesByNumber _dictMapData;
  std::vector<int> _listEnemyUnlock;  // who may still be announced as new

 private:
  void CancelAllDelay();
  Engine::Routine SpawnEnemyInLine(std::uint32_t call, int wave, int line);
  Engine::Routine WaitForNext();
  Engine::Routine StartAfter(float seconds);
  void CheckShowNewEnemy(const std::vector<WaveInfo>& entries);
  void TrackingWaveEnd(int wave);

  int _currWave = -1;
  std::uint32_t calls = 0;
  int _numberLineSpawnEnemy = 0;  // lines on which somebody is still to come
  std::vector<Engine::RoutineHandle> _spawnRoutines;
  Engine::RoutineHandle waiting;
  std::optional<double> waitsSince;
};

class CampaignCallWave final : public CallWave {
 public:
  void LoadMapData();
  void Execute() override;

 protected:
  void SplitGold(const std::vector<WaveInfo>& entries) override;
  void OnWaveSpawned() override;
};

}  // namespace Drevan
