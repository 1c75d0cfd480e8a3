#pragma once

#include <filesystem>
#include <string_view>

namespace Engine {

// Where a program keeps the player's files and reads the settings of its user. `<PROGRAM>_FOLDER` in the environment
// puts both into one place, for runs that must not touch the player's own.
struct Folders {
  std::filesystem::path data, config;

  static Folders Of(std::string_view program);  // lower case
};

// Keeps a folder for this process. Two at once would overwrite each other's state, so the second one throws.
class FolderClaim {
 public:
  explicit FolderClaim(const std::filesystem::path& folder);
  ~FolderClaim();
  FolderClaim(const FolderClaim&) = delete;
  FolderClaim& operator=(const FolderClaim&) = delete;

 private:
  int file;
};

// An empty folder that is gone again when this is.
class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::filesystem::path path;
};

}  // namespace Engine
