#pragma once

#include "engine/base/ref.h"
#include "game/battle/units/path_line.h"

namespace Drevan {

class Unit;

// Walks straight to a place, or after another unit.
class SingleMove {
 public:
  explicit SingleMove(Unit& owner) : owner(owner) {}

  void SetTarget(Engine::Vec2 place);
  void SetTarget(Unit& unit);
  // One frame of the way. True: it is there.
  bool Execute();

  bool isHalted = false;

 private:
  Unit& owner;
  Engine::Vec2 target;
  Engine::LifeRef<Unit> followed;
};

// Walks along a way, corner by corner.
class MultiMove {
 public:
  explicit MultiMove(Unit& owner) : owner(owner), singleMove(owner) {}

  void SetTarget(PathLine::Points route);
  void Execute();
  void Stop() { singleMove.isHalted = true; }
  void Resume() { singleMove.isHalted = false; }

  // Faces its next corner and walks, after it did something else.
  void Face();
  std::span<const Engine::Vec2> TargetList() const;  // the corners after the one that it walks to
  // Where the way takes it in so many seconds.
  Engine::Vec2 Ahead(float seconds) const;

  std::function<void()> onFinish;

 private:
  Unit& owner;
  SingleMove singleMove;
  PathLine::Points route;
  std::size_t next = 0;  // the corner that it walks to
  bool isExecuting = false;
};

}  // namespace Drevan
