#pragma once

#include "engine/motion/skeleton_state.h"
#include "engine/object/fields.h"

namespace Engine {

// The animated figure of an object. Its animations run after all updates, on game time or, in widgets, on real time.
// It is there before the object's other components are created.
class Skeleton : public Component, public SkeletonState {
 public:
  static constexpr int order = -1000;

  // Takes over another skeleton, as Skeletons::Find knows them.
  void Load(std::string_view name);

  std::string skeleton;   // empty: the one of the object's name
  std::string skin;       // the one to begin with
  std::string animation;  // loops whenever the object appears and nothing else runs
  bool onScreen = false;  // a part of a widget: on real time, and lengths are the canvas's

  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDespawn() override { Drop(); }
};
COMPONENT(Skeleton, skeleton, skin, animation, onScreen)

}  // namespace Engine
