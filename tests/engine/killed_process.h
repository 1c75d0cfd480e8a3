#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

namespace Engine {

struct KilledProcess {
  int last = 0;  // what it told last
  int end = 0;   // as waitpid gives it
};

// What another thread has locked while the process is copied stays locked in the copy: the sanitizers' memory, for one.
inline void AwaitIdleThreads() {
  const auto isAwake = [](const std::filesystem::directory_entry& thread) {
    std::string state;
    std::getline(std::ifstream(thread.path() / "stat"), state);
    return thread.path().filename() != std::to_string(gettid()) && state.find(") R") != std::string::npos;
  };
  for (int tries = 0; tries < 5000; tries++, usleep(1000)) {
    bool isIdle = true;
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task"))
      isIdle = isIdle && !isAwake(thread);
    if (isIdle) return;
  }
}

// Runs `play` in a process of its own, to which it gives an end of a pipe for numbers. After the first of them it lives
// on for so many microseconds, or without any until it ends by itself. Gives none when it told nothing.
template <class Play>
std::optional<KilledProcess> PlayAndKill(const Play& play, std::optional<useconds_t> life) {
  int ends[2];
  if (pipe(ends) != 0) return {};
  AwaitIdleThreads();
  const pid_t child = fork();
  if (child == 0) {
    play(ends[1]);
    _exit(1);
  }
  close(ends[1]);
  KilledProcess killed;
  const bool hasTold = read(ends[0], &killed.last, sizeof killed.last) == ssize_t(sizeof killed.last);
  if (life) {
    usleep(*life);
    kill(child, SIGKILL);
  }
  while (read(ends[0], &killed.last, sizeof killed.last) > 0) {
  }
  close(ends[0]);
  waitpid(child, &killed.end, 0);
  return hasTold ? std::optional(killed) : std::nullopt;
}

}  // namespace Engine
