#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/files/folders.h"
#include "engine/program/bench.h"

namespace Drevan {

namespace {

// A new player's start, as a process of its own, until its first picture is drawn.
double Measure() {
  Engine::TemporaryFolder folder;
  std::string script = (folder.path / "start.drive").string(), shot = (folder.path / "first.png").string();
  std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
  if (std::FILE* file = std::fopen(script.c_str(), "w")) {
    std::fprintf(file, "step 3\nshot %s\n", shot.c_str());
    std::fclose(file);
  }
  return Engine::Bench::Milliseconds([&] {
    pid_t child = fork();
    if (child == 0) {
      setenv("DREVAN_FOLDER", folder.path.c_str(), 1);
      execl(program.c_str(), program.c_str(), "--drive", script.c_str(), nullptr);
      _exit(1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (status != 0) throw std::runtime_error("the program didn't start");
  });
}

[[maybe_unused]] const bool added = [] {
  Engine::Bench::Add("first_screen", "ms", 500, Measure);
  return true;
}();

}  // namespace

}  // namespace Drevan
