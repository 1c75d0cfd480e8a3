#pragma once

#include "game/battle/flow/game_play_controller_base.h"
#include "game/data/reward.h"

namespace Drevan {

// The battle of a campaign stage. It decides who has won, offers new lives once, and pays the player out.
class GamePlayController final : public GamePlayControllerBase {
 public:
  inline static std::int64_t GoldKillEnemy = 0;  // since the last wave was reported

  struct Result {
    bool isWin = false;
    int star = 0;
    std::vector<Reward> rewards;
    Engine::Dict<int, HeroExp> heroes;
  };
  const std::optional<Result>& GetResult() const { return result; }  // once all is paid

  int EarlyWave = 0;  // how many the player called

  std::pair<bool, int> CheckResult() const;  // by the lives that are left: won, and the stars

  void SpawnGamePlayUi() override;
  void CallEarlyWave() override { EarlyWave++; }
  void ShowEndGame(bool isWin, int star) override;

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnLifePointChange();
  void ListenOnEndGame();
  void CheckEndGame();
  void OnEndGame();
  bool TriggerAddLifePointAds();
  void ClearMapAndRespawnEnemy();
  void CheckUnlockTower();

  Result Win(int star);
  Result Lose();
  void ShowResult() override;
  void Report() override;

  bool wereLivesOffered = false;
  Result paid;
  std::optional<Result> result;
};

}  // namespace Drevan
