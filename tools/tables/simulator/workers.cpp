#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

#include "tools/tables/simulator/trial.h"

Workers::Workers() {
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("no socket is left");
    const int process = fork();
    if (process == 0) {
      for (const Worker& other : workers) close(other.socket);
      close(ends[0]);
      Serve(ends[1]);
      _exit(0);
    }
    close(ends[1]);
    workers.push_back({process, ends[0]});
  }
}

Workers::~Workers() {
  for (const Worker& one : workers) close(one.socket);
  for (const Worker& one : workers) waitpid(one.process, nullptr, 0);
}

std::vector<Outcome> Workers::Play(const std::vector<Trial>& trials) {
  std::vector<Outcome> outcomes(trials.size());
  std::size_t next = 0, done = 0;
  const auto give = [&](Worker& worker) {
    worker.trial = next < trials.size() ? int(next++) : -1;
    if (worker.trial >= 0) send(worker.socket, &trials[std::size_t(worker.trial)], sizeof(Trial), MSG_NOSIGNAL);
  };
  for (Worker& one : workers) give(one);
  while (done < trials.size()) {
    std::vector<pollfd> waits;
    for (const Worker& one : workers) waits.push_back({one.trial < 0 ? -1 : one.socket, POLLIN, 0});
    if (poll(waits.data(), waits.size(), -1) < 0) throw std::runtime_error("nobody can be waited for");
    for (std::size_t i = 0; i < workers.size(); i++) {
      if (waits[i].fd < 0 || !waits[i].revents) continue;
      Outcome& outcome = outcomes[std::size_t(workers[i].trial)];
      if (recv(workers[i].socket, &outcome, sizeof outcome, 0) != sizeof outcome)
        throw std::runtime_error("a battle broke off");
      done++;
      give(workers[i]);
    }
  }
  return outcomes;
}
