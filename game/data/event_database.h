#pragma once

#include <typeindex>

#include "game/core/assets/tables.h"

namespace Drevan {

// The tables of live events. A server may fill or replace their rows, so they can be written to. Each begins as the
// app's own table has it, without rows where there is none, whoever asks first.
class EventDatabase {
 public:
  template <class T>
  T& Get(std::string_view path = Corvel::ContextSystem::ShortName<T>()) {
    const std::string name(path.substr(path.rfind('/') + 1));  // its folder is no part of it
    std::shared_ptr<void>& kept = tables[{typeid(T), name}];
    if (!kept) {
      const std::string file = PathOf(path);
      const T* table = file.empty() ? nullptr : Tables::Get<T>(file);
      kept = table ? std::make_shared<T>(*table) : std::make_shared<T>();
    }
    return *static_cast<T*>(kept.get());
  }
  template <class T>
  T& GetEventOnline() {
    return Get<T>();
  }

 private:
  // Of the app's own table, wherever it lies; empty without one.
  static std::string PathOf(std::string_view path);

  std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> tables;
};

}  // namespace Drevan
