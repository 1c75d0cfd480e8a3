#pragma once

#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/files/safe_file.h"

namespace Engine {

// A sound file that was saved with another password.
struct WrongPassword : std::runtime_error {
  using runtime_error::runtime_error;
};

// A sound file of a later version, whose form isn't known here.
struct LaterFile : std::runtime_error {
  using runtime_error::runtime_error;
};

// Named texts in one encrypted file.
class FileStore {
 public:
  // `before` runs ahead of each writing, as SafeFile says.
  explicit FileStore(std::filesystem::path path, std::function<void()> before = {})
      : path(path), file(std::move(path), std::move(before)) {}

  // The name of a store in that folder; empty when there is none.
  static std::string AnyIn(const std::filesystem::path& folder);

  // `isSound` may look at the values and refuse them: the file then counts as damaged. One that still has the earlier
  // password is read too, and gets the new one with the next Save. Throws a WrongPassword, a LaterFile, or what the
  // system refuses; the files stay as they are then.
  LoadResult Load(std::string_view password, const std::function<bool()>& isSound = {}, std::string_view earlier = {});

  bool Has(std::string_view name) const { return values.contains(name); }
  std::string_view Get(std::string_view name) const;  // empty when there is none; valid until the next Put
  void Put(std::string_view name, std::string text);
  void Remove(std::string_view name);

  // Encrypts the values now and leaves the writing to a thread; does nothing when nothing has changed. Load comes
  // first.
  void Save(std::string_view password);
  bool Flush() { return file.Flush(); }  // waits for the disk; false when it refuses
  std::string Fault() const { return file.Fault(); }
  void Retry() { file.Retry(); }
  void Delete();  // the file, its copy, what is still due, and all values

 private:
  // What a password gives with the file's own salt. It takes long to compute, so it is kept.
  struct Key {
    std::string password, salt, bytes;
  };
  void Derive(std::string_view password, std::string_view salt);
  std::string Seal() const;
  bool Open(std::string_view sealed, std::string_view password);

  std::filesystem::path path;
  SafeFile file;
  std::map<std::string, std::string, std::less<>> values;
  Key key;
  bool isLoaded = false, isChanged = false;
};

}  // namespace Engine
