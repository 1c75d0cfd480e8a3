#pragma once

#include "game/core/update/global_update_system.h"

namespace Drevan {

// A ripple wherever the player touches.
class TouchEffect : public Engine::Component, public IUpdateSystem {
 public:
  void OnEnable() override { GlobalUpdateSystem::Join(*this); }
  void OnDisable() override { GlobalUpdateSystem::Leave(*this); }
  void OnUpdate(float deltaTime) override;
};

}  // namespace Drevan
