#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <optional>

namespace Engine {

struct KilledProcess {
  int last = 0;  // what it told last
  int end = 0;   // as waitpid gives it
};

// Runs `play` in a process of its own, to which it gives an end of a pipe for numbers. After the first of them it lives
// on for so many microseconds, or without any until it ends by itself. Gives none when it told nothing.
template <class Play>
std::optional<KilledProcess> PlayAndKill(const Play& play, std::optional<useconds_t> life) {
  int ends[2];
  if (pipe(ends) != 0) return {};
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
