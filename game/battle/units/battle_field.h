#pragma once

#include "game/battle/units/path_line.h"
#include "game/core/ports/port.h"
#include "game/data/unit_types.h"

namespace Engine {
class WalkableGround;
}

namespace Drevan {

class EnemyBase;
class HeroBase;

// What a hero brings into battle: worked out once, when he enters it.
struct HeroLoadout {
  int level = 1;
  std::array<int, 4> levelSkills{1, 0, 0, 0};  // the active one, then the passive ones; 0 isn't learned
  std::string skin;                            // of the skeleton; empty: the plain one
  int indexSkin = 0;                           // 0: the plain one
  std::vector<StatChange> equipment{};         // what runes, their sets and the outfit do to his stats
};

// What units ask of the battle that they fight in, and tell it. The battle's flow fills it in; without one there is no
// ground, no gold, and nobody counts.
class BattleField : public Port<BattleField> {
 public:
  virtual ~BattleField() = default;

  virtual const Engine::WalkableGround* Ground() { return nullptr; }
  // Of the map: empty without one. Roads begin and end a little outside.
  virtual Engine::Rect Border() { return {}; }
  virtual HeroLoadout LoadoutOf(int /*heroId*/) { return {}; }
  virtual std::span<HeroBase* const> Heroes() { return {}; }
  virtual bool IsBehindTower(Engine::Vec2 /*place*/) { return false; }  // who stands there is half hidden

  // Somebody killed it: its gold is due.
  virtual void OnEnemyKilled(EnemyBase& /*enemy*/) {}
  // It is out of play, dead or through the exit. Comes once in each life.
  virtual void OnEnemyLeft(EnemyBase& /*enemy*/) {}
  // It has come to the end of its line without meeting an exit.
  virtual void OnLineEnded(EnemyBase& /*enemy*/) {}
  // One that another enemy brings along. None when that fails.
  virtual EnemyBase* SpawnEnemy(int /*id*/, Engine::Vec2 /*place*/, const PathLine* /*line*/,
                                PathLine::Points /*route*/) {
    return nullptr;
  }
};

}  // namespace Drevan
