#pragma once

#include "engine/files/file_store.h"
#include "engine/files/install_key.h"

namespace Engine {

// Small things remembered beside the player's state: a box ticked, a hint seen. Each change is saved at once. The file
// is encrypted like the state, since a login may stand among them.
class Preferences {
 public:
  Preferences(std::filesystem::path file, std::shared_ptr<InstallKey> key);

  bool Has(std::string_view name) const { return store.Has(name); }
  // `none` also stands for what was stored as another kind.
  int Int(std::string_view name, int none = 0) const;
  float Float(std::string_view name, float none = 0) const;
  std::string Text(std::string_view name, std::string_view none = {}) const;

  void Set(std::string_view name, int value);
  void Set(std::string_view name, float value);
  void Set(std::string_view name, std::string_view value);
  void Delete(std::string_view name);
  void DeleteAll() { store.Delete(); }

 private:
  const std::string key;
  FileStore store;
};

}  // namespace Engine
