#include "game/online/own_server.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/services/platform.h"
#include "game/core/time/time_manager.h"

extern char** environ;

namespace Drevan {

using namespace std::chrono;
using Engine::Log::Error;

constexpr auto longestStart = 5s;
constexpr auto scriptsPatience = 60s;  // however busy the machine is

OwnServer& OwnServer::Get() {
  static OwnServer server;
  return server;
}

bool OwnServer::IsUsable() {
  if (!isOn) return false;
  if (state == State::Failed && steady_clock::now() - started > longestStart) Start();  // it may have been mended
  return state != State::Failed && !hasLogged;
}

void OwnServer::Reach(std::function<void(const Access*)> go) {
  waiting.push_back(std::move(go));
  if (isOn && (state == State::Off || state == State::Failed)) {
    state = State::Starting;
    // Not in the frame that shows the first screen.
    Engine::Platform::Current().mailbox.Post([this] { Start(); });
  } else if (!isPolling) {
    isPolling = true;
    Engine::Platform::Current().mailbox.Post([this] { Poll(); });
  }
}

void OwnServer::Start() {
  EndProcess();
  state = State::Starting;
  started = steady_clock::now();
  const Engine::Platform& platform = Engine::Platform::Current();
  const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "drevan_server";
  std::string words[] = {program, "--own", platform.folders.data / "online.db", "--assets",
                         std::filesystem::absolute(Engine::Assets::Folder())};
  char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), words[4].data(), nullptr};

  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return Fail("no socket");
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  for (int stream : {STDIN_FILENO, STDOUT_FILENO}) posix_spawn_file_actions_adddup2(&actions, ends[1], stream);
  const int result = posix_spawn(&process, program.c_str(), &actions, nullptr, arguments, environ);
  posix_spawn_file_actions_destroy(&actions);
  close(ends[1]);
  socket = ends[0];
  if (result != 0) {
    process = 0;
    return Fail("it can't be started");
  }
  fcntl(socket, F_SETFL, O_NONBLOCK);
  if (!std::exchange(isPolling, true)) Poll();
}

// Once a frame, as long as somebody waits.
void OwnServer::Poll() {
  isPolling = false;
  if (!isOn) return Answer(nullptr);
  if (!waiting.empty()) NoteFailure();  // it may have died since the last request
  if (!waiting.empty() && state == State::Off) return Start();
  if (state == State::Starting && socket >= 0) {
    pollfd told{socket, POLLIN, 0};
    if (followsScript) ::poll(&told, 1, int(milliseconds(scriptsPatience).count()));
    char bytes[4096];
    ssize_t size;
    while ((size = recv(socket, bytes, sizeof bytes, 0)) > 0) heard.append(bytes, std::size_t(size));
    if (heard.ends_with('\n')) {
      const Engine::Json told = Engine::Json::Parse(std::exchange(heard, ""), "server");
      access.port = told["port"].Int();
      access.keys.clear();
      for (auto [name, key] : told["keys"]) access.keys[std::string(name)] = key.Text();
      state = State::Up;
      hasLogged = false;
    } else if (size == 0) {
      return Fail("it ended");
    } else if (steady_clock::now() - started > (followsScript ? scriptsPatience : longestStart)) {
      return Fail("it doesn't answer");
    }
  }
  if (state == State::Up) {
    TellTime();
    Answer(&access);
  } else if (state == State::Failed) {
    Answer(nullptr);
  }
  if (followsScript && underWay > 0) {
    // While it is slow, the game's seconds are no shorter than those of the wall.
    const bool isSlow = steady_clock::now() - lastAsked > 100ms;
    std::this_thread::sleep_for(isSlow ? 17ms : 1ms);
  }
  if (isPolling || (waiting.empty() && underWay == 0 && state != State::Starting)) return;
  isPolling = true;
  Engine::Platform::Current().mailbox.Post([this] { Poll(); });
}

void OwnServer::TellTime() {
  if (!followsScript && !hasToldTime) return;
  const std::string line = std::to_string(TimeManager::ToMiliseconds(DeviceClock::UtcNow())) + "\n";
  send(socket, line.data(), line.size(), MSG_NOSIGNAL);
  hasToldTime = true;
}

void OwnServer::Answer(const Access* now) {
  for (auto& go : std::exchange(waiting, {})) go(now);
}

void OwnServer::Fail(const std::string& why) {
  if (!std::exchange(hasLogged, true)) Error("the game server: " + why + "; the game goes on offline");
  EndProcess();
  state = State::Failed;
  started = steady_clock::now();
  Answer(nullptr);
}

// It is started anew at the next request, if it is gone.
void OwnServer::NoteFailure() {
  if (state != State::Up) return;
  char byte;
  const ssize_t size = recv(socket, &byte, 1, MSG_PEEK);
  // One that died before it had read everything leaves an error instead of an end.
  if (size > 0 || (size < 0 && errno == EAGAIN)) return;
  Error("the game server has died");
  EndProcess();
}

void OwnServer::NoteRequest(int change) {
  underWay += change;
  if (change > 0) lastAsked = steady_clock::now();
}

void OwnServer::Stop() {
  EndProcess();
  waiting.clear();
  underWay = 0;
  isPolling = hasToldTime = hasLogged = false;
}

// It ends by itself when it hears nobody any more.
void OwnServer::EndProcess() {
  if (socket >= 0) close(std::exchange(socket, -1));
  for (int i = 0; process > 0 && i < 1000; i++) {
    if (waitpid(process, nullptr, WNOHANG) == process) process = 0;
    if (process > 0) std::this_thread::sleep_for(1ms);
  }
  if (process > 0) {
    kill(process, SIGKILL);
    waitpid(std::exchange(process, 0), nullptr, 0);
  }
  heard.clear();
  state = State::Off;
}

}  // namespace Drevan
