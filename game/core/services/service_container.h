#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/base/ref.h"
#include "game/core/services/type_name.h"

namespace Corvel::ContextSystem {

class DuplicateRegisterServiceException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Services by name; without a name, by their type's short one. Each entry hands out one object, or whatever its
// function returns.
class ServiceContainer {
 public:
  ServiceContainer() = default;
  ServiceContainer(const ServiceContainer&) = delete;
  ServiceContainer& operator=(const ServiceContainer&) = delete;

  // The registry owns it from now on.
  template <class T>
  T& Register(std::unique_ptr<T> target, std::string_view name = ShortName<T>()) {
    T& made = *target;
    Register<T>([owned = std::shared_ptr<T>(std::move(target))] { return owned.get(); }, name);
    return made;
  }
  // It lives elsewhere, and reads as none once it is destroyed.
  template <class T>
  void Register(T& target, std::string_view name = ShortName<T>()) {
    Register<T>([ref = Engine::Ref<T>(target)] { return ref.Get(); }, name);
  }
  // Asked at each request.
  template <class T>
  void Register(std::function<T*()> make, std::string_view name = ShortName<T>()) {
    Add(name, {&typeid(T), [make = std::move(make)]() -> void* { return make(); }});
  }

  // None when there is no such entry, or one of another type.
  template <class T>
  T* Resolve(std::string_view name = ShortName<T>()) const {
    return static_cast<T*>(Find(name, typeid(T)));
  }
  void Unregister(std::string_view name);
  template <class T>
  void Unregister() {
    Unregister(ShortName<T>());
  }
  // Drops all entries.
  void Dispose();

 private:
  struct Factory {
    const std::type_info* type;
    std::function<void*()> create;
  };
  void Add(std::string_view name, Factory factory);
  void* Find(std::string_view name, const std::type_info& type) const;

  std::map<std::string, Factory, std::less<>> services;
};

}  // namespace Corvel::ContextSystem
