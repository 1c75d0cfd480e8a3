#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/files/safe_file.h"

namespace Engine {

// Named texts in one encrypted file.
class FileStore {
 public:
  explicit FileStore(std::filesystem::path path) : file(std::move(path)) {}

  // `isSound` may look at the values and refuse them: the file then counts as damaged. One that still has the earlier
  // password is read too, and gets the new one with the next Save.
  LoadResult Load(std::string_view password, const std::function<bool()>& isSound = {}, std::string_view earlier = {});

  bool Has(std::string_view name) const { return values.contains(name); }
  std::string_view Get(std::string_view name) const;  // empty when there is none; valid until the next Put
  void Put(std::string_view name, std::string text);
  void Remove(std::string_view name);

  // Encrypts the values now and leaves the writing to a thread; does nothing when nothing has changed. Load comes
  // first.
  void Save(std::string_view password);
  bool Flush() { return file.Flush(); }  // waits for the disk; false when it refuses
  void Delete();                         // the file, its copy, what is still due, and all values

 private:
  // What a password gives with the file's own salt. It takes long to compute, so it is kept.
  struct Key {
    std::string password, salt, bytes;
  };
  void Derive(std::string_view password, std::string_view salt);
  std::string Seal() const;
  bool Open(std::string_view sealed, std::string_view password);

  SafeFile file;
  std::map<std::string, std::string, std::less<>> values;
  Key key;
  bool isLoaded = false, isChanged = false;
};

// The random password of this installation, for whoever sets none. It is made at the first call and kept in a file that
// only the user can read.
std::string InstallKey(const std::filesystem::path& folder);

}  // namespace Engine
