#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/record/record.h"
#include "game/core/services/type_name.h"

namespace Drevan {

// The tables of the app package, by their path without ending. Each is read when it is first asked for and kept as it
// is. A missing or faulty one gives none, and is logged once.
class Tables {
 public:
  template <class T>
  static const T* Get(std::string_view path) {
    static_assert(Engine::AddRecordKind<T>());
    return static_cast<const T*>(Find(path, Engine::RecordOf<T>(), [] { return Kept(new T()); }));
  }
  // One of a family: read as what RECORD_OF describes under that name, if it is a kind of T, else as a plain T.
  template <class T>
  static const T* GetKind(std::string_view path, std::string_view name) {
    const Engine::Record &plain = Engine::RecordOf<T>(), &kind = KindOf(plain, name);
    const void* table = Find(path, kind, [&kind] {
      std::shared_ptr<T> made;
      void* whole = kind.MakeIn(&made, Engine::typeOf<std::shared_ptr<T>>);
      return Kept(made, whole);
    });
    return table ? static_cast<const T*>(kind.As(const_cast<void*>(table), plain)) : nullptr;
  }
  // For callers who take a missing table as one without rows.
  template <class T>
  static const T& GetOrEmpty(std::string_view path) {
    static const T empty{};
    const T* table = Get<T>(path);
    return table ? *table : empty;
  }
  // Why a table that was asked for isn't there; empty for one that is.
  static std::string FaultOf(std::string_view path);
  static bool Exists(std::string_view path);
  // A number above 0 chooses another folder, "CSV/Shops_3" for "CSV/Shops", for all tables that it holds.
  static std::string PathOf(std::string_view folder, std::string_view name, int variant);

 private:
  using Kept = std::shared_ptr<void>;
  static const void* Find(std::string_view path, const Engine::Record& kind, const std::function<Kept()>& make);
  static const Engine::Record& KindOf(const Engine::Record& plain, std::string_view name);
};

// The tables of one area, in one folder, by their record's name.
class TableFolder {
 public:
  // `variant` is asked until there is an answer above 0 or the player is past the title. From then on it is settled, so
  // that no table comes from another folder than the rest.
  explicit TableFolder(std::string folder, std::function<int()> variant = nullptr)
      : folder(std::move(folder)), variant(std::move(variant)) {}

  template <class T>
  const T& Get(std::string_view name = Corvel::ContextSystem::ShortName<T>()) {
    return Tables::GetOrEmpty<T>(PathOf(name));
  }
  const std::string& PathOf(std::string_view name);

 private:
  std::string folder;
  std::function<int()> variant;
  int number = 0;  // of the variant
  bool isSettled = false;
  std::map<std::string, std::string, std::less<>> paths;  // in it, by name
};

}  // namespace Drevan
