#include "engine/files/folders.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>

namespace Engine {

namespace {

using Path = std::filesystem::path;

Path Variable(const std::string& name) {
  const char* value = std::getenv(name.c_str());
  return value ? value : "";
}

Path Home() {
  Path home = Variable("HOME");
  const passwd* user = home.empty() ? getpwuid(getuid()) : nullptr;
  return user ? user->pw_dir : home;
}

Path Make() {
  std::string name = std::filesystem::temp_directory_path() / "run-XXXXXX";
  if (!mkdtemp(name.data())) throw std::runtime_error("no folder can be made in " + Path(name).parent_path().string());
  return name;
}

}  // namespace

Folders Folders::Of(std::string_view program) {
  std::string variable;
  for (char c : program) variable += char(c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c);
  if (Path all = Variable(variable + "_FOLDER"); !all.empty()) return {all, all};
  auto place = [&](const char* base, const char* usual) {
    Path folder = Variable(base);
    return (folder.is_absolute() ? folder : Home() / usual) / program;
  };
  return {place("XDG_DATA_HOME", ".local/share"), place("XDG_CONFIG_HOME", ".config")};
}

FolderClaim::FolderClaim(const Path& folder) {
  std::error_code none;  // a folder that can't be written to says so at the first save
  std::filesystem::create_directories(folder, none);
  file = open((folder / "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  if (file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(file);
  throw std::runtime_error("already running: " + folder.string() + " is in use");
}

FolderClaim::~FolderClaim() {
  if (file >= 0) close(file);
}

TemporaryFolder::TemporaryFolder() : path(Make()) {}

TemporaryFolder::~TemporaryFolder() {
  std::error_code none;
  std::filesystem::remove_all(path, none);
}

}  // namespace Engine
