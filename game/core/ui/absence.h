#pragma once

#include "engine/widgets/input.h"

namespace Drevan {

// Notes whether the player turns away while something holds a battle up by itself, and lets the battle wait for him
// once that is over.
class Absence : public Engine::Tracked {
 public:
  Absence() {
    Engine::Input::OnHidden().Add(this, [this] { isLeft = true; });
  }
  void End() const {
    if (isLeft) Engine::Input::OnHidden()();
  }

 private:
  bool isLeft = false;
};

}  // namespace Drevan
