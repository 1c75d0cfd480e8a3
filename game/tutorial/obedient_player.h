#pragma once

#include <set>
#include <string>

#include "engine/object/component.h"

namespace Drevan {

// Plays the whole game by taps as a new player does who believes all that he is told: Next, Go, and what the hand
// shows, once a second. When nobody tells him anything he goes on to the next stage. For scripts. He tells when he
// meets what a first evening is about.
class ObedientPlayer final : public Engine::Component {
 public:
  bool reads = false;  // every line, before he does what it says

  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  void Read();
  void Tap(Engine::Vec2 at);
  void PlayOn();
  void Tell(const char* moment);  // the first time

  double next = 0, castAt = -1;
  int step = -1;
  int quiet = 0;  // seconds since he was told, or did, anything
  int taps = 0;
  std::string line;  // that he read last
  std::set<std::string> told;
};

}  // namespace Drevan
