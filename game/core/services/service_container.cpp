#include "game/core/services/service_container.h"

namespace Corvel::ContextSystem {

void ServiceContainer::Add(std::string_view name, Factory factory) {
  if (services.contains(name)) throw DuplicateRegisterServiceException("Duplicate key " + std::string(name));
  services.emplace(name, std::move(factory));
}

void* ServiceContainer::Find(std::string_view name, const std::type_info& type) const {
  auto found = services.find(name);
  return found != services.end() && *found->second.type == type ? found->second.create() : nullptr;
}

// What an entry owned may ask the registry again while it goes, so it goes last.
void ServiceContainer::Unregister(std::string_view name) {
  auto found = services.find(name);
  if (found != services.end()) auto gone = services.extract(found);
}

void ServiceContainer::Dispose() { auto gone = std::exchange(services, {}); }

}  // namespace Corvel::ContextSystem
