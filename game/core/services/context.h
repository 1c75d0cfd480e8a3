#pragma once

#include <any>

#include "game/core/services/service_container.h"

namespace Corvel::ContextSystem {

// The program's long-lived services, registered at launch, and named values beside them.
class Context {
 public:
  static Context& Current();

  ServiceContainer& GetContainer() { return container; }
  template <class T>
  T* GetService(std::string_view name = ShortName<T>()) const {
    return container.Resolve<T>(name);
  }

  bool Contains(std::string_view name) const { return attributes.contains(name); }
  // The default when there is none, or one of another type.
  template <class T>
  T Get(std::string_view name) const {
    auto found = attributes.find(name);
    const T* value = found == attributes.end() ? nullptr : std::any_cast<T>(&found->second);
    return value ? *value : T();
  }
  template <class T>
  void Set(std::string_view name, T value) {
    attributes.insert_or_assign(std::string(name), std::move(value));
  }
  template <class T>
  T Remove(std::string_view name) {
    T value = Get<T>(name);
    if (auto found = attributes.find(name); found != attributes.end()) attributes.erase(found);
    return value;
  }

  void Dispose();

 private:
  std::map<std::string, std::any, std::less<>> attributes;
  ServiceContainer container;
};

}  // namespace Corvel::ContextSystem

namespace Drevan {
using Corvel::ContextSystem::Context;
}
