#pragma once

#include "game/competitive/endless_battle.h"

namespace Drevan {

class TournamentCallWave final : public EndlessCallWave {
 public:
  void LoadTournamentMapData(const TournamentMapData* data);
  const TournamentEnemyConfig& EnemyConfig() const;

 protected:
  void SplitGold(const std::vector<WaveInfo>& entries) override;

 private:
  const TournamentMapData* map = nullptr;
};

// A run for the Lantern Cup: waves without end, until the last life is gone. What counts is how many enemies fell.
class TournamentGamePlayController final : public EndlessBattle<TournamentCallWave> {
 public:
  struct Result {
    int score = 0, wave = 0;  // waves count from 0
    bool newRecord = false;
    bool isLate = false;  // its season had ended: it doesn't count
  };

  int Score() const { return killedEnemy; }
  const std::optional<Result>& GetResult() const { return result; }  // once the last life is gone

  void SpawnGamePlayUi() override;
  void CallEarlyWave() override { EarlyWave++; }
  void AddBuilding(Unit& building) override;
  int SpellOf(int heroId) const override;  // not the one that is banned this season

  int EarlyWave = 0;

  void OnCreate() override;
  void OnStart() override;

 private:
  void GiveFavours();
  void OnLifePointChange();
  void OnEndGame();
  void Send();
  void AskToTryAgain();
  void AskToGiveUp();
  void UpdateRanking();
  void ShowResult() override;
  void Report() override;

  int killedEnemy = 0;
  std::map<int, int> towerBuilt;  // by id; those that were sold count, too
  double begun = 0;
  std::int64_t season = 0, seasonEnd = 0;  // when it began
  std::optional<Result> result;
};

class SpawnControllerTournament final : public EndlessSpawnController {
 protected:
  const TournamentEnemyConfig& Growth() const override { return Object().Get<TournamentCallWave>()->EnemyConfig(); }
};

}  // namespace Drevan
