#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

#include "engine/services/desktop.h"
#include "game/install.h"
#include "game/online/own_server.h"
#include "game/online/reports.h"
#include "game/online/server_client.h"
#include "game/profile/account_data.h"
#include "tests/game/menu/menu_test.h"

namespace Drevan {

// The whole program with its own server, which is started when somebody asks for it.
class OnlineTest : public MenuTest {
 protected:
  OnlineTest() {
    InstallOnline(true);
    OwnServer::Get().isOn = true;
  }
  ~OnlineTest() override { OwnServer::Get().Stop(); }

  void Wait(int frames) {
    for (int i = 0; i < frames; i++) {
      platform.Deliver(1.0 / 60);
      Frames(1);
    }
  }
  static void KillServer() {
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
      std::ifstream stat(process.path() / "stat");
      int id, parent;
      std::string name, state;
      if (!(stat >> id >> name >> state >> parent) || parent != getpid() || name != "(drevan_server)") continue;
      kill(id, SIGKILL);
      siginfo_t end;
      waitid(P_PID, id_t(id), &end, WEXITED | WNOWAIT);
    }
  }
  // Until it holds, or a minute of the clock on the wall is over: the machine may be busy.
  template <class Condition>
  bool Until(Condition condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition() && std::chrono::steady_clock::now() < end) Wait(1);
    return condition();
  }
};

}  // namespace Drevan
