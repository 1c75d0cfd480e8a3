#pragma once

#include <typeindex>

#include "game/core/assets/tables.h"

namespace Drevan::Events {

// The tables of live events. A server may fill or replace their rows, so they
// can be written to.
class EventDatabase {
 public:
  // Begins as the app's own table has it.
  template <class T>
  T& Get(std::string_view name = Corvel::ContextSystem::ShortName<T>()) {
    std::shared_ptr<void>& kept = tables[typeid(T)];
    if (!kept) {
      const T* table = Tables::Get<T>("CSV/GameOpsEvent/" + std::string(name));
      kept = table ? std::make_shared<T>(*table) : std::make_shared<T>();
    }
    return *static_cast<T*>(kept.get());
  }
  // Begins without rows.
  template <class T>
  T& GetEventOnline() {
    std::shared_ptr<void>& kept = tables[typeid(T)];
    if (!kept) kept = std::make_shared<T>();
    return *static_cast<T*>(kept.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> tables;
};

}  // namespace Drevan::Events
