#pragma once

#include "engine/assets/assets.h"
#include "engine/object/template.h"
#include "game/core/services/singleton.h"

namespace Drevan {

// A component of which there is one, made from the template "Managers/" with its name and kept across scenes. Without
// that template there is none, and once it has been destroyed there will never be another.
template <class T>
class SingletonMonoDontDestroy : public Engine::Component {
 public:
  static T* Instance() {
    if (T* found = instance.Get(); found && !found->IsGone()) return found;
    if (wasDestroyed) return nullptr;
    if (T* found = Engine::Scenes::Find<T>()) return (instance = found).Get();
    const std::string name(Corvel::ContextSystem::ShortName<T>());
    const Engine::Template* asset = Engine::Assets::FindTemplate("Managers/" + name);
    if (!asset) return nullptr;
    Engine::SceneObject& made = asset->Instantiate(&Engine::Scenes::Persistent());
    made.SetName("(singleton) " + name);
    return (instance = made.Get<T>()).Get();
  }
  void OnDestroy() override { wasDestroyed = true; }

 private:
  inline static Engine::Ref<T> instance;
  inline static bool wasDestroyed = false;
};

}  // namespace Drevan
