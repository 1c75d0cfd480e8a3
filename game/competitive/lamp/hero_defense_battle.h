#pragma once

#include "game/competitive/endless_battle.h"
#include "game/competitive/lamp/defensive_point.h"
#include "game/data/reward.h"

namespace Drevan {

class DefenseModeCallWave final : public EndlessCallWave {
 public:
  void LoadMapDefenseModeData();
  int GoldForEarlyCall() const override { return 0; }  // nobody can hurry them
  // How enemies grow with each round.
  const DefensiveEnemyConfig& EnemyConfig() const;

 protected:
  void SplitGold(const std::vector<WaveInfo>& entries) override;

 private:
  const DefensiveModeMapData* map = nullptr;
};

// The battle for a lamp. Nobody can win it: what counts is how many waves it burned.
class HeroDefenseGamePlayController final : public EndlessBattle<DefenseModeCallWave> {
 public:
  struct Result {
    int wave = 0;
    std::vector<Reward> rewards;
    Engine::Dict<int, HeroExp> heroes;
  };

  DefensivePointBase* Lamp() const { return lamp.Get(); }
  const std::optional<Result>& GetResult() const { return result; }  // once the lamp has fallen; paid already
  std::int64_t Lives() const override;                               // the lamp's health

  void SpawnGamePlayUi() override;

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnDFSPHealthChange();
  void OnEndGame();
  void UpdateRanking();
  void ShowResult() override;
  void Report() override;

  Engine::Ref<DefensivePointBase> lamp;
  std::optional<Result> result;
};

class SpawnControllerDefenseMode final : public EndlessSpawnController {
 protected:
  const TournamentEnemyConfig& Growth() const override { return Object().Get<DefenseModeCallWave>()->EnemyConfig(); }
};

}  // namespace Drevan
