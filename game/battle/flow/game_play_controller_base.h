#pragma once

#include <vector>

#include "engine/time/routine.h"
#include "game/core/battle_entry.h"
#include "game/core/services/singleton.h"

namespace Drevan {

class CameraController;
class HeroBase;
class Unit;

// The running battle: each of its scenes has one, of the mode's own class. Its static members tell menus and battle of
// each other. Units, towers and screens report to it by its virtual operations, whatever the mode.
class GamePlayControllerBase : public Singleton<GamePlayControllerBase>, public BattleEntry {
 public:
  int WorldId = 0, MapId = 0, ModeId = 0;
  bool IsPause = false;
  bool IsOpenPopupLifePoint = false;  // new lives were offered in this battle
  int TotalUseSpellInWave = 0, TotalUseEnv = 0;
  GamePlayState State = GamePlayState::Init;

  float Speed() const { return speed; }  // 0 stands still, 2 is double speed
  void SetSpeed(float value);
  void PauseGame();
  void ResumeGame();
  CameraController* GetCameraController();  // none when the scene lacks it

  // For what waits and belongs to the battle: it ends when the battle is decided, and nothing else does.
  static Engine::RoutineHandle RunInBattle(Engine::Routine routine);
  static void StopBattleRoutines();

  virtual void SpawnGamePlayUi() {}
  virtual void CallEarlyWave() {}
  virtual void AddBuilding(Unit& /*building*/) {}
  virtual void RemoveBuilding(Unit& /*building*/) {}
  virtual void AddHero(HeroBase& /*hero*/) {}
  const std::vector<HeroBase*>& GetHeroes() const { return heroes; }
  HeroBase* GetHeroes(int heroId) const;  // none when he isn't there
  virtual int SpellOf(int heroId) const;  // that he carries into this battle; none up to 0
  virtual void CountUseSpell(int /*spellId*/) {}
  virtual void ShowEndGame(bool /*isWin*/, int /*star*/) {}

  void OnDestroy() override;

 protected:
  GamePlayControllerBase() = default;
  std::vector<HeroBase*> heroes;

 private:
  float speed = 0, speedCache = 1;
  Engine::Ref<CameraController> cameraController;
};

}  // namespace Drevan
