#pragma once

#include <optional>

#include "engine/effects/running.h"
#include "engine/motion/stage.h"

namespace Engine {

// An effect at its object's place. It begins anew whenever the object appears. What is despawned while something of it
// still shows goes on without its object until all has faded.
class Effect final : public StagePart {
 public:
  static constexpr int order = 1000;  // after all that moves it

  std::string effect;       // "Tower/2001_archer_impact"; empty: the object's name
  bool leaves = false;      // gives its object back to the pool when it is over
  Ref<SceneObject> target;  // where beams end and what its pictures fly to; or
  Vec2 targetPlace;         // a place in the world

  void Play();   // from the beginning
  void Stop();   // a loop fades out
  void Clear();  // nothing of it is seen any more
  bool IsPlaying() const { return running && !running->Ended(); }
  // Seconds of an effect, or of one round of a loop; 0 for an unknown one.
  float Length() const;

  // What it draws, in pixels of the world; none when nothing plays.
  const Effects::Running* Running() const { return running ? &*running : nullptr; }

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDespawn() override;
  void DrawOnCanvas(DrawList& list, const Affine& place, const Look& look) override;

 private:
  void Enter() override;
  void DrawInWorld(DrawList& list, const Affine& lens, int step) override;
  const Effects::Recipe* Recipe() const;
  Effects::Place Place() const;

  std::optional<Effects::Running> running;
  Vec3 seenAt;
  bool remains = false;  // of one whose object has left
};
COMPONENT(Effect, drawLayer, drawOrder, effect, leaves, target)

}  // namespace Engine
