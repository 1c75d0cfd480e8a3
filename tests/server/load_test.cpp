#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <fstream>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/files/folders.h"
#include "server/listener.h"
#include "wire/codec.h"

namespace Server {

using namespace std::chrono;
using CorvelSaveLoad::StringCompressor;

// The whole reply to one request on a connection of its own; empty when none came.
static std::string Ask(int port, const std::string& request) {
  const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(std::uint16_t(port)),
                      .sin_addr = {htonl(INADDR_LOOPBACK)},
                      .sin_zero = {}};
  std::string reply;
  if (connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) {
    for (std::size_t sent = 0; sent < request.size();) {
      const ssize_t size = send(line, request.data() + sent, request.size() - sent, MSG_NOSIGNAL);
      if (size <= 0) break;
      sent += std::size_t(size);
    }
    char bytes[65536];
    for (ssize_t size; (size = recv(line, bytes, sizeof bytes, 0)) > 0;) reply.append(bytes, std::size_t(size));
  }
  close(line);
  return reply;
}

static std::string Http(const Wire::Route& route, Wire::Fields fields, std::string_view key) {
  fields["api_version"] = std::to_string(route.version);
  fields["hash"] = Wire::Signature(route, fields, key);
  if (&route == &Wire::Routes::save) Wire::PackMetadata(fields);
  std::string text =
      std::string(route.isPost ? "POST /" : "GET /") + route.path + " HTTP/1.1\r\nHost: x\r\nConnection: close\r\n";
  for (const char* name : route.fields) text += std::string(name) + ": " + fields[name] + "\r\n";
  const std::string body = fields[Wire::body];
  return text + "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

class LoadTest : public testing::Test {
 protected:
  LoadTest() {
    Engine::Log::SetLeast(Engine::Log::Level::Error);
    for (const Wire::Route* route : Wire::AllRoutes()) options.keys[route->key] = "key";
  }
  ~LoadTest() override { Engine::Log::SetLeast(Engine::Log::Level::Info); }

  static Wire::Fields Save(const std::string& token, const std::string& packed, int time) {
    return {{"auth_provider", "10"}, {"auth_token", token}, {"snapshot_type", "0"},
            {"description", "d"},    {"game_version", "1"}, {"created_time", std::to_string(time)},
            {Wire::body, packed}};
  }

  Engine::TemporaryFolder folder;
  Options options{.database = folder.path / "online.db", .assets = "assets"};
};

TEST_F(LoadTest, CutsWhoeverTricklesIn) {
  Office office(options);
  Gate gate(office);
  const Listener listener(gate, {.slowest = seconds(1)});
  const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{.sin_family = AF_INET,
                      .sin_port = htons(std::uint16_t(listener.ports[0])),
                      .sin_addr = {htonl(INADDR_LOOPBACK)},
                      .sin_zero = {}};
  ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  const auto start = steady_clock::now();
  while (send(line, "a", 1, MSG_NOSIGNAL) == 1 && steady_clock::now() - start < seconds(10))
    std::this_thread::sleep_for(milliseconds(50));
  EXPECT_LT(steady_clock::now() - start, seconds(5));
  close(line);
  EXPECT_TRUE(Ask(listener.ports[0], "GET /../online.db HTTP/1.1\r\nHost: x\r\nConnection: close\r\n\r\n")
                  .starts_with("HTTP/1.1 404"));
}

TEST_F(LoadTest, HoldsLittleOfWhoSignsNothing) {
  Office office(options);
  Gate gate(office);
  const Listener listener(gate, {.threads = 1, .heldOfOneAddress = 100'000});
  auto status = [&](const Wire::Route& route, std::size_t size) {
    return Ask(listener.ports[0], Http(route, {{Wire::body, std::string(size, ' ')}}, "key")).substr(9, 3);
  };
  EXPECT_EQ(status(Wire::Routes::remoteTables, 11'000), "413");
  EXPECT_EQ(status(Wire::Routes::remoteTables, 9'000), "400");
  EXPECT_EQ(status(Wire::Routes::updateTournament, 150'000), "413");
  for (int i = 0; i < 3; i++) EXPECT_EQ(status(Wire::Routes::updateTournament, 90'000), "400") << "all is let go";
}

TEST_F(LoadTest, SilentOnesMakeRoom) {
  Office office(options);
  Gate gate(office);
  const Listener listener(gate, {.threads = 1, .connections = 20, .slowestWhenFull = seconds(1)});
  std::vector<int> silent;
  for (int i = 0; i < 40; i++) {
    silent.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    const sockaddr_in address{.sin_family = AF_INET,
                              .sin_port = htons(std::uint16_t(listener.ports[0])),
                              .sin_addr = {htonl(INADDR_LOOPBACK)},
                              .sin_zero = {}};
    connect(silent.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address);
  }
  const auto start = steady_clock::now();
  EXPECT_TRUE(
      Ask(listener.ports[0], "GET /x HTTP/1.1\r\nHost: x\r\nConnection: close\r\n\r\n").starts_with("HTTP/1.1 404"));
  EXPECT_LT(steady_clock::now() - start, seconds(20));
  for (int line : silent) close(line);
}

// Measures 50 players who save and read at the same time. Best in a release.
TEST_F(LoadTest, DISABLED_FiftyPlayersAtOnce) {
  Office office(options);
  const std::int64_t season =
      office.tables.SeasonOf(Tables::tournament, system_clock::now().time_since_epoch() / milliseconds(1)).season;
  office.database.Write([&](Connection& database) {
    for (int i = 0; i < 100'000; i++) {
      database.Do("INSERT INTO accounts (login, player, began) VALUES (?, '', 0)", std::to_string(i));
      for (auto [mode, of] : {std::pair<int, std::int64_t>(0, season), {2, 0}})
        database.Do("INSERT INTO results VALUES (?, ?, ?, ?, 20, ?, 0, 0, 'Somebody', '1001 12 1002 9 ')", mode, of,
                    database.LastId() > 0 ? i + 1 : 0, i * 7 % 2500, i);
    }
  });
  Engine::Random random;
  std::string state = "{\"a\":\"";
  while (state.size() < 120'000) state += std::to_string(random.Int(0, 100000)) + ",";
  const std::string packed = StringCompressor::CompressString(state + "\"}");
  Gate gate(office);
  const Listener listener(gate, {});
  std::mutex lock;
  std::vector<double> saves, reads;
  int failures = 0;
  const auto start = steady_clock::now();
  std::vector<std::thread> players;
  for (int player = 0; player < 50; player++)
    players.emplace_back([&, player] {
      const std::string token = "player " + std::to_string(player);
      for (int i = 0; i < 40; i++) {
        // People don't ask all the time: each of them a few times a second.
        std::this_thread::sleep_for(milliseconds(50 + (player * 37 + i * 61) % 300));
        for (bool isSave : {true, false}) {
          const std::string request =
              isSave ? Http(Wire::Routes::save, Save(token, packed, i), "key")
                     : Http(Wire::Routes::getTournament, {{"auth_provider", "10"}, {"auth_token", token}}, "key");
          const auto begin = steady_clock::now();
          const std::string reply = Ask(listener.ports[0], request);
          const double took = duration<double, std::milli>(steady_clock::now() - begin).count();
          std::lock_guard guard(lock);
          (isSave ? saves : reads).push_back(took);
          failures += !reply.starts_with("HTTP/1.1 200") || (isSave && reply.find("\"code\":0") == reply.npos);
        }
      }
    });
  for (std::thread& player : players) player.join();
  const double whole = duration<double>(steady_clock::now() - start).count();
  auto at = [](std::vector<double>& times, double share) {
    std::sort(times.begin(), times.end());
    return times[std::size_t(share * double(times.size() - 1))];
  };
  std::ifstream status("/proc/self/status");
  std::string line;
  while (std::getline(status, line) && !line.starts_with("VmHWM")) {
  }
  std::printf(
      "%.0f requests a second; save %.1f ms, slowest of a hundred %.1f; leaderboard %.1f ms, %.1f; %d failures; %s\n",
      double(saves.size() + reads.size()) / whole, at(saves, 0.5), at(saves, 0.99), at(reads, 0.5), at(reads, 0.99),
      failures, line.c_str());
  EXPECT_EQ(failures, 0);
}

}  // namespace Server
