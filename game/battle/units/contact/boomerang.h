#pragma once

#include "engine/object/fields.h"
#include "game/core/update/global_update_system.h"

namespace Drevan {

class Unit;

// A thrown weapon that comes back to its thrower, wherever he is by then. What it does on its way is up to the boxes
// that it carries, and to its kind.
class Boomerang : public Engine::Component, public IUpdateSystem {
 public:
  float rest = 0;                    // real seconds where it turns
  float fastest = 16, slowest = 10;  // on its way back

  // Out towards a place as far as the distance says, in so many seconds. `onFlyFinish` comes where it turns.
  void InitBoomerang(Unit& owner, Engine::Vec2 towards, float distance, float duration,
                     std::function<void()> onFlyFinish = nullptr);

  void OnEnable() override { GlobalUpdateSystem::Join(*this); }
  void OnDisable() override { GlobalUpdateSystem::Leave(*this); }
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void ReturnPart();  // it turns
  virtual void EndProcess();  // it is back

  Engine::LifeRef<Unit> owner;

 private:
  Engine::Vec2 start, turn, back;
  float duration = 0, time = 0, speed = 0, restLeft = 0;
  bool isReturning = false;
  std::function<void()> onFlyFinish;
};
COMPONENT(Boomerang, rest, fastest, slowest)

}  // namespace Drevan
