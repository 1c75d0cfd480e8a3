#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "engine/base/ref.h"
#include "engine/base/vec.h"

namespace Engine {

class SceneObject;

enum class Ease : std::uint8_t { Line, In, Out, InOut, OverOut, Bounce, Elastic };

// The share of the way at a share of the time.
float Eased(Ease ease, float at);

// Changes something little by little. Ends with its owner's life, not when the owner is switched off. `done` runs once,
// after the last value was set, and never for one that was killed.
class Tweens {
 public:
  struct How {
    Ease ease = Ease::Out;
    bool realTime = false;
    float delay = 0;
    int rounds = 1;  // there and back count as two; 0: for ever
    std::function<void()> done;
  };
  using Id = std::uint32_t;

  static Id Run(const Tracked& owner, float seconds, std::function<void(float)> set, How how);  // 0 to 1, eased
  static Id Number(const Tracked& owner, float from, float to, float seconds, std::function<void(float)> set, How how);
  static Id Scale(SceneObject& object, Vec2 to, float seconds, How how);
  static Id Move(SceneObject& object, Vec3 to, float seconds, How how);
  static Id Path(SceneObject& object, std::span<const Vec3> corners, float seconds, How how);  // at an even pace
  static Id Jump(SceneObject& object, Vec3 to, float height, float seconds, How how);
  // Swings about its size and comes to rest there.
  static Id Punch(SceneObject& object, Vec2 by, float seconds, int swings, How how);

  static void Kill(Id id);
  static void KillAll(const Tracked& owner);

 private:
  friend class Frame;
  static void Advance();
  static void Clear();
};

}  // namespace Engine
