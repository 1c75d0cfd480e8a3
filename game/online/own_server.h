#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Drevan {

// The game server that this game runs for its player: a program beside it that ends with it. It is started when it is
// first needed, and again after it has died. Nobody waits for it for long.
class OwnServer {
 public:
  struct Access {
    int port = 0;
    std::map<std::string, std::string, std::less<>> keys;
  };
  static OwnServer& Get();
  ~OwnServer() { Stop(); }

  bool isOn = true;
  // The game's clock is its own, and its frames go by as fast as they can. Then the server hears what time it is, and
  // the frames wait for its answers.
  bool followsScript = false;

  bool IsUsable();
  // Calls back once, later, with the way to it; with none when there is none.
  void Reach(std::function<void(const Access*)> go);
  void NoteFailure();  // a request got no answer
  void NoteRequest(int change);
  void Stop();  // forgets who waits

 private:
  enum class State { Off, Starting, Up, Failed };

  void Start();
  void EndProcess();
  void Poll();
  void Fail(const std::string& why);
  void Answer(const Access* access);
  void TellTime();

  State state = State::Off;
  int process = 0, socket = -1;  // both ways: it tells how to reach it, and hears the time
  std::string heard;
  Access access;
  std::chrono::steady_clock::time_point started, lastAsked;
  std::vector<std::function<void(const Access*)>> waiting;
  int underWay = 0;
  bool isPolling = false, hasToldTime = false, hasLogged = false;
};

}  // namespace Drevan
