#pragma once

#include <vector>

#include "engine/object/component.h"
#include "game/battle/flow/map_controller.h"
#include "game/battle/units/battle_field.h"
#include "game/core/services/singleton.h"

namespace Drevan {

// Brings enemies and heroes into the battle, and knows which enemies are there: each is counted in once and out once.
class SpawnControllerBase : public Singleton<SpawnControllerBase>, public BattleField {
 public:
  Engine::Ref<Map::MapController> MapController;  // none before the map is there

  // On a line of the map, from its entry to its exit; an id of 0 brings nobody.
  virtual EnemyBase* SpawnEnemy(int enemyId, int lineId);
  // At a place. Without a route its own kind knows where it goes, and a plain one walks on along the line. Without a
  // line it belongs to the nearest. None, and a line in the log, when it can't be made.
  EnemyBase* SpawnEnemy(int enemyId, Engine::Vec2 spawnPoint, const PathLine* line, PathLine::Points paths) override;
  // With a slot of his own. None when there is no such hero.
  HeroBase* SpawnHero(int heroId, int indexHero);

  int GetCountEnemy() const { return int(enemies.size()); }
  const std::vector<Engine::LifeRef<EnemyBase>>& Enemies() const { return enemies; }  // those who are counted in
  void CountEnemy(EnemyBase& enemy);                                                  // once, however often it is told
  // All leave the map at once, and nobody earns or loses by them. Those whose id `stays` must still be beaten.
  void ClearEnemyOnMap(std::span<const int> stays);

  // --- what units ask of their battle, and tell it
  const Engine::WalkableGround* Ground() override { return MapController ? &MapController->Ground() : nullptr; }
  Engine::Rect Border() override { return MapController ? MapController->BorderMap() : Engine::Rect(); }
  HeroLoadout LoadoutOf(int heroId) override;
  std::span<HeroBase* const> Heroes() override;
  bool IsBehindTower(Engine::Vec2 place) override;
  void OnEnemyKilled(EnemyBase& enemy) override;
  void OnEnemyLeft(EnemyBase& enemy) override;
  void OnLineEnded(EnemyBase& enemy) override;

  void OnCreate() override { Port<BattleField>::Fill(*this); }
  void OnDestroy() override { Port<BattleField>::Empty(); }

 protected:
  SpawnControllerBase() = default;
  bool IsClear();  // nobody is left

 private:
  int CopiesInAdvance(int enemyId);

  std::vector<Engine::LifeRef<EnemyBase>> enemies;
  std::vector<int> known;  // ids that came before
};

// Ends a campaign battle once the last wave has come and all its enemies are gone.
class SpawnController final : public SpawnControllerBase {
 public:
  void OnUpdate() override;
};

}  // namespace Drevan
