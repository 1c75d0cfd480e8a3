#pragma once

#include <functional>
#include <string>

#include "engine/object/scene_object.h"

namespace Engine {

// One scene runs at a time; beside it lives what persists. A new scene takes the old one's place at the end of a frame.
class Scenes {
 public:
  using Build = std::function<void(SceneObject& root)>;

  static void Define(const std::string& name, Build build);
  static bool IsDefined(const std::string& name);
  // `done` runs once the new scene's components have started. Asking again, also for the running scene, loads it anew.
  static void Load(const std::string& name, std::function<void()> done = nullptr);
  static const std::string& Current();

  // What new objects hang under, and what outlives scenes.
  static SceneObject& Root();
  static SceneObject& Persistent();
  static void Persist(SceneObject& object) { object.SetParent(&Persistent(), SceneObject::Keep::World); }

  // Among active objects, the persistent ones last, in tree order.
  template <class T>
  static T* Find() {
    T* found = Root().GetInChildren<T>();
    return found ? found : Persistent().GetInChildren<T>();
  }
  template <class T>
  static std::vector<T*> FindAll() {
    std::vector<T*> all = Root().GetAllInChildren<T>(), others = Persistent().GetAllInChildren<T>();
    all.insert(all.end(), others.begin(), others.end());
    return all;
  }
  static SceneObject* FindObject(std::string_view name);

 private:
  friend class Frame;
  static void Begin();
  static void End();
  static bool LoadWhatIsDue();
  static void TellLoaded();
  static void Empty(SceneObject*& root);
};

}  // namespace Engine
