#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace Drevan {

// Tells whoever waits for a place on the map where the player tapped it. The battle's object has it.
class HandleGamePlayUI final : public Engine::Component {
 public:
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void HandleCameraOnTap(bool success, Engine::Vec2 place);
  void HandleCameraMove();
  void Lock();
  Engine::Routine Unlock();

  Engine::Vec2 selectHeroPosition;  // where a hero stood when he was last tapped on the map
  Engine::RoutineHandle unlocking;
};

}  // namespace Drevan
