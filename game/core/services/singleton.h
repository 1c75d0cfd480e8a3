#pragma once

#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "game/core/services/type_name.h"

namespace Drevan {

// A component of which there is one. It is found in the loaded scenes or made when it is first asked for, and lives as
// long as its scene object: whoever wants it to survive a change of scenes makes that object persistent.
template <class T>
class Singleton : public Engine::Component {
 public:
  // None while the program ends, and for a type that only a scene brings along.
  static T* Instance() {
    T* found = instance.Get();
    if (found && !found->IsGone()) return found->hasQuit ? nullptr : found;
    found = Engine::Scenes::Find<T>();
    if constexpr (std::is_default_constructible_v<T> && !T::isBuiltElsewhere)
      if (!found && !Engine::Frame::HasQuit())
        found = &Engine::SceneObject::Make(std::string(Corvel::ContextSystem::FullName<T>()) + " (Singleton)")
                     .template Add<T>();
    instance = found;
    return found;
  }

  static constexpr bool isBuiltElsewhere = false;  // true: nothing without the objects around it

  // Who has more to do at the end calls this first.
  void OnQuit() override { hasQuit = true; }

 private:
  inline static Engine::Ref<T> instance;
  bool hasQuit = false;
};

}  // namespace Drevan
