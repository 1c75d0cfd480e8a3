#pragma once

#include <condition_variable>
#include <cstdint>
#include <exception>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Server {

// The file is no sound database. Whatever else goes wrong with it may be over tomorrow.
struct DamagedDatabase : std::runtime_error {
  using runtime_error::runtime_error;
};

// One way into the database, for one thread at a time. Values are always bound, never written into a question.
class Connection {
 public:
  explicit Connection(const std::filesystem::path& file);
  ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  class Rows {
   public:
    explicit Rows(sqlite3_stmt* statement) : statement(statement) {}
    Rows(Rows&& other) noexcept : statement(std::exchange(other.statement, nullptr)) {}
    Rows& operator=(Rows&&) = delete;
    ~Rows();

    bool Next();
    std::int64_t Long(int column) const;
    int Int(int column) const { return int(Long(column)); }
    std::string Text(int column) const;

   private:
    sqlite3_stmt* statement;
  };

  // `question` must be a constant: it is prepared once.
  template <class... Values>
  Rows Ask(const char* question, const Values&... values) {
    sqlite3_stmt* statement = Prepare(question);
    Rows rows(statement);
    int index = 0;
    (Bind(statement, ++index, values), ...);
    return rows;
  }
  template <class... Values>
  int Do(const char* question, const Values&... values) {  // gives how many rows it changed
    Ask(question, values...).Next();
    return Changes();
  }
  std::int64_t LastId() const;

 private:
  sqlite3_stmt* Prepare(const char* question);
  static void Bind(sqlite3_stmt* statement, int index, std::int64_t value);
  static void Bind(sqlite3_stmt* statement, int index, std::string_view value);
  static void Bind(sqlite3_stmt* statement, int index, int value) { Bind(statement, index, std::int64_t(value)); }
  int Changes() const;

  sqlite3* handle = nullptr;
  std::map<const char*, sqlite3_stmt*> statements;
};

// What the server keeps. Any thread may ask.
class Database {
 public:
  explicit Database(const std::filesystem::path& file);

  using Act = std::function<void(Connection&)>;
  void Read(const Act& act);  // sees one state
  // Whole or not at all; returns once it is on the disk, and throws what `act` threw. Those who write at the same time
  // share one wait for the disk.
  void Write(const Act& act);

 private:
  struct Job {
    const Act& act;
    std::exception_ptr fault;
    bool isDone = false;
  };
  void Run(const std::vector<Job*>& batch);

  const std::filesystem::path file;
  Connection writer;
  std::mutex lock;
  std::condition_variable changed;
  std::vector<Job*> queue;
  bool isWriting = false;
  std::vector<std::unique_ptr<Connection>> readers;  // those at rest
};

}  // namespace Server
