#pragma once

#include "game/battle/flow/game_play_controller_base.h"
#include "game/data/reward.h"

namespace Drevan {

// The battle of a campaign stage. It decides who has won, offers new lives once, and pays the player out.
class GamePlayController final : public GamePlayControllerBase {
 public:
  inline static std::int64_t GoldKillEnemy = 0;  // since the last wave was reported

  // How far a hero's experience bar was filled before and after the battle, and how many levels he gained.
  struct HeroExp {
    float before, after;
    int levels;
  };
  struct Result {
    bool isWin = false;
    int star = 0;
    std::vector<Reward> rewards;
    Engine::Dict<int, HeroExp> heroes;
  };
  const std::optional<Result>& GetResult() const { return result; }  // once all is paid

  std::vector<Engine::LifeRef<Unit>> buildings;
  int EarlyWave = 0;                    // how many the player called
  Engine::Dict<int, int> listSpellUse;  // spell to how often
  int GetTotalSpellUse() const;

  std::pair<bool, int> CheckResult() const;  // by the lives that are left: won, and the stars

  void SpawnGamePlayUi() override;
  void CallEarlyWave() override { EarlyWave++; }
  void AddBuilding(Unit& building) override;
  void RemoveBuilding(Unit& building) override;
  void AddHero(HeroBase& hero) override;
  void CountUseSpell(int spellId) override;
  void ShowEndGame(bool isWin, int star) override;

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  void OnLifePointChange();
  void ListenOnEndGame();
  void CheckEndGame();
  void OnEndGame();
  bool TriggerAddLifePointAds();
  void ClearMapAndRespawnEnemy();
  void CheckUnlockTower();

  Engine::Routine Win(int star);
  void Lose();
  void Finish(Result ending, const char* sound);
  void Report();

  bool wereLivesOffered = false;
  std::optional<Result> result;
};

}  // namespace Drevan
