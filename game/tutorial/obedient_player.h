#pragma once

#include "engine/object/component.h"

namespace Drevan {

// Plays the whole game by taps as a new player does who believes all that he is told: Next, Go, and what the hand
// shows, once a second. When nobody tells him anything he goes on to the next stage. For scripts.
class ObedientPlayer final : public Engine::Component {
 public:
  void OnUpdate() override;

 private:
  void PlayOn();

  double next = 0;
  int step = -1;
  int quiet = 0;  // seconds since he was told, or did, anything
};

}  // namespace Drevan
