#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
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

// fork() once the other threads rest: what one of them has locked just then stays locked in the copy, the sanitizers'
// memory for one.
inline pid_t CopyProcess() {
  const auto isAwake = [](const std::filesystem::directory_entry& thread) {
    std::string state;
    std::getline(std::ifstream(thread.path() / "stat"), state);
    return thread.path().filename() != std::to_string(gettid()) && state.find(") R") != std::string::npos;
  };
  const auto isIdle = [&] {
    return std::ranges::none_of(std::filesystem::directory_iterator("/proc/self/task"), isAwake);
  };
  for (int tries = 0; tries < 5000 && !isIdle(); tries++) usleep(1000);
  return fork();
}

// Runs `play` in a process of its own, to which it gives an end of a pipe for numbers. After the first of them it lives
// on for so many microseconds, or without any until it ends by itself. Gives none when it told nothing.
template <class Play>
std::optional<KilledProcess> PlayAndKill(const Play& play, std::optional<useconds_t> life) {
  int ends[2];
  if (pipe(ends) != 0) return {};
  const pid_t child = CopyProcess();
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
