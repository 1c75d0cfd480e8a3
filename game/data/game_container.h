#pragma once

#include "game/core/assets/tables.h"
#include "game/core/services/service_container.h"

namespace Drevan {

// The way to all static data: the data services, one for each area, and single tables. All are made or read when they
// are first asked for, and kept.
class GameContainer {
 public:
  static GameContainer& Instance();

  template <class T>
  T& Get() {
    T* service = container.Resolve<T>();
    return service ? *service : container.Register(std::make_unique<T>());
  }
  template <class T>
  const T* GetResource(std::string_view path) const {
    return Tables::Get<T>(path);
  }
  template <class T>
  const T* GetTips(std::string_view resourcesName) const {
    return GetResource<T>("CSV/Encyclopedia/" + std::string(resourcesName));
  }

 private:
  Corvel::ContextSystem::ServiceContainer container;
};

}  // namespace Drevan
