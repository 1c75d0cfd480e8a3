#pragma once

#include "engine/object/scene_object.h"

namespace Engine {

class Template;

// Hands out copies of templates and takes them back for the next life. Scene's end empties it, but for persistent
// templates.
class Pool {
 public:
  // Active, enabled and at its place when the call returns. With a parent, place and turn are in the parent's space.
  // Spawning restores placement and scale of the template and nothing else.
  static SceneObject& Spawn(const Template& of, Vec3 place, float turn = 0, SceneObject* parent = nullptr);
  static SceneObject& Spawn(const Template& of, SceneObject* parent = nullptr);  // at the template's own place

  // Takes it out of play, now or after so many game seconds. Twice, or after it was destroyed, does nothing. What no
  // pool made is destroyed.
  static void Despawn(SceneObject& object, float after = 0);
  static void DespawnChildren(SceneObject& parent);

  static void Preload(const Template& of, int count);
  static void Persist(const Template& of);
  static bool IsResting(const SceneObject& object) { return object.resting; }

 private:
  friend class Frame;
  friend class SceneObject;
  friend class Scenes;

  static void DespawnWhatIsDue();
  static void Forget(SceneObject& object);
  static void DropScene();
  static void DropAll();
  static void BeginLife(SceneObject& object);
};

}  // namespace Engine
