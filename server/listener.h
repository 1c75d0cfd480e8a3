#pragma once

#include <netinet/in.h>

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "server/gate.h"

struct MHD_Connection;
struct MHD_Daemon;

namespace Server {

// Takes requests from the network and hands them to the gate, several at a time.
class Listener {
 public:
  struct Options {
    std::string address = "127.0.0.1";
    std::vector<int> ports = {0};  // 0: one that is free
    std::string certificate, key;  // both, or plain http
    int threads = 32;              // a save waits for the disk in one
    int connections = 640, ofOneAddress = 100;
    std::size_t heldOfOneAddress = 2 * Gate::longestBody;  // bytes of unfinished requests
    std::chrono::seconds slowest{30};  // a request that takes longer is cut off, also one that trickles in
    std::chrono::seconds slowestWhenFull{2};
  };

  Listener(Gate& gate, const Options& options);
  ~Listener();
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  static bool IsThisMachine(const std::string& address);

  std::vector<int> ports;

 private:
  struct Incoming;
  struct Calls;  // what the library calls
  using Time = std::chrono::steady_clock::time_point;

  void Stop();
  void CutSlowOnes();

  Gate& gate;
  const Options options;
  std::vector<MHD_Daemon*> daemons;
  std::mutex lock;
  std::map<int, Time> waitingSince;         // by socket
  std::map<std::string, std::size_t> held;  // by address
  bool isOver = false;
  std::condition_variable ending;
  std::thread watch;
};

}  // namespace Server
