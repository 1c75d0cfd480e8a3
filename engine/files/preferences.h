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
  void Flush() { store.Flush(); }  // waits for the disk

  // What is set while it lives is written in one piece: all of it or nothing outlives a killed program.
  class Together {
   public:
    explicit Together(Preferences& kept) : kept(kept) { kept.holds++; }
    ~Together() {
      if (--kept.holds == 0) kept.Save();
    }
    Together(const Together&) = delete;

   private:
    Preferences& kept;
  };

 private:
  void Save() {
    if (holds == 0) store.Save(key);
  }
  int holds = 0;
  const std::string key;
  FileStore store;
};

}  // namespace Engine
