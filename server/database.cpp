#include "server/database.h"

#include <sqlite3.h>

namespace Server {

constexpr std::size_t mostAtRest = 64;  // opening one takes longer than most questions

static void Check(int result, sqlite3* handle) {
  if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
  const std::string text = std::string("database: ") + (handle ? sqlite3_errmsg(handle) : sqlite3_errstr(result));
  const int kind = result & 0xff;
  if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB) throw DamagedDatabase(text);
  throw std::runtime_error(text);
}

Connection::Connection(const std::filesystem::path& file) {
  // Counting its memory would make all threads wait for each other.
  static const int isSet = sqlite3_config(SQLITE_CONFIG_MEMSTATUS, 0);
  Check(isSet, nullptr);
  int result =
      sqlite3_open_v2(file.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  try {
    Check(result, handle);
    sqlite3_busy_timeout(handle, 5000);
    for (const char* order : {"PRAGMA journal_mode = WAL", "PRAGMA synchronous = FULL", "PRAGMA foreign_keys = ON"})
      Check(sqlite3_exec(handle, order, nullptr, nullptr, nullptr), handle);
  } catch (...) {
    sqlite3_close(handle);
    throw;
  }
}

Connection::~Connection() {
  for (auto& [question, statement] : statements) sqlite3_finalize(statement);
  sqlite3_close(handle);
}

sqlite3_stmt* Connection::Prepare(const char* question) {
  sqlite3_stmt*& statement = statements[question];
  if (!statement) Check(sqlite3_prepare_v2(handle, question, -1, &statement, nullptr), handle);
  return statement;
}

void Connection::Bind(sqlite3_stmt* statement, int index, std::int64_t value) {
  Check(sqlite3_bind_int64(statement, index, value), sqlite3_db_handle(statement));
}

void Connection::Bind(sqlite3_stmt* statement, int index, std::string_view value) {
  const char* text = value.data() ? value.data() : "";
  Check(sqlite3_bind_text64(statement, index, text, value.size(), SQLITE_TRANSIENT, SQLITE_UTF8),
        sqlite3_db_handle(statement));
}

int Connection::Changes() const { return sqlite3_changes(handle); }
std::int64_t Connection::LastId() const { return sqlite3_last_insert_rowid(handle); }

Connection::Rows::~Rows() {
  if (!statement) return;
  sqlite3_reset(statement);
  sqlite3_clear_bindings(statement);
}

bool Connection::Rows::Next() {
  int result = sqlite3_step(statement);
  Check(result, sqlite3_db_handle(statement));
  return result == SQLITE_ROW;
}

std::int64_t Connection::Rows::Long(int column) const { return sqlite3_column_int64(statement, column); }

std::string Connection::Rows::Text(int column) const {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  return text ? std::string(text, std::size_t(sqlite3_column_bytes(statement, column))) : "";
}

Database::Database(const std::filesystem::path& file) : file(file), writer(file) {
  {
    auto check = writer.Ask("PRAGMA quick_check(1)");
    if (check.Next() && check.Text(0) != "ok") throw DamagedDatabase("database: " + check.Text(0));
  }
  const auto has = [&](std::string_view table) {
    return writer.Ask("SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = ?", table).Next();
  };
  std::filesystem::permissions(file, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  writer.Do("BEGIN IMMEDIATE");  // one that is killed here begins anew, and fills what it has made
  const bool knowsNoCupMaps = has("accounts") && !has("cup_maps");
  for (const char* table : {
           // Whoever holds the token is the player. It isn't kept, only its sum.
           "CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY, login TEXT UNIQUE NOT NULL, player TEXT NOT "
           "NULL, began INTEGER NOT NULL)",
           "CREATE TABLE IF NOT EXISTS bans (player TEXT PRIMARY KEY, notice TEXT NOT NULL)",
           "CREATE TABLE IF NOT EXISTS saves (id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL "
           "REFERENCES accounts, time INTEGER NOT NULL, hash TEXT NOT NULL, version TEXT NOT NULL, data TEXT NOT NULL)",
           "CREATE INDEX IF NOT EXISTS saves_of ON saves (account, id)",
           "CREATE TABLE IF NOT EXISTS results (mode INTEGER, season INTEGER, account INTEGER REFERENCES accounts, "
           "score INTEGER NOT NULL, waves INTEGER NOT NULL, time INTEGER NOT NULL, avatar INTEGER NOT NULL, point "
           "INTEGER NOT NULL, name TEXT NOT NULL, heroes TEXT NOT NULL, PRIMARY KEY (mode, season, account)) WITHOUT "
           "ROWID",
           // With all that a board shows, so that its lines lie side by side.
           "CREATE INDEX IF NOT EXISTS boards ON results (mode, season, score DESC, time, waves, avatar, point, name, "
           "heroes)",
           "DROP INDEX IF EXISTS results_by",
           "CREATE TABLE IF NOT EXISTS claims (account INTEGER REFERENCES accounts, season INTEGER, PRIMARY KEY "
           "(account, season)) WITHOUT ROWID",
           "CREATE TABLE IF NOT EXISTS cup_maps (season INTEGER PRIMARY KEY, map INTEGER NOT NULL)",
           "CREATE TABLE IF NOT EXISTS gifts (code TEXT PRIMARY KEY, family TEXT NOT NULL, first_day INTEGER NOT NULL, "
           "last_day INTEGER NOT NULL, uses INTEGER NOT NULL, rewards TEXT NOT NULL)",
           "CREATE TABLE IF NOT EXISTS gift_uses (code TEXT, account INTEGER REFERENCES accounts, family TEXT NOT "
           "NULL, "
           "PRIMARY KEY (code, account)) WITHOUT ROWID",
           "CREATE TABLE IF NOT EXISTS gift_answers (request TEXT PRIMARY KEY, rewards TEXT NOT NULL) WITHOUT ROWID",
           "CREATE TABLE IF NOT EXISTS purchases (number TEXT PRIMARY KEY, account INTEGER REFERENCES accounts, time "
           "INTEGER NOT NULL, record TEXT NOT NULL)",
       })
    writer.Do(table);
  // Two maps took turns before seasons kept theirs; the one that runs and the last one, whose gifts may wait, go on so.
  if (knowsNoCupMaps)
    writer.Do(
        "WITH seasons (season) AS (SELECT CAST(strftime('%s', 'now') AS INTEGER) / (14 * 86400) + 1 UNION ALL SELECT "
        "season - 1 FROM seasons LIMIT 2) INSERT INTO cup_maps SELECT season, CASE season % 2 WHEN 0 THEN 500 ELSE "
        "10600 END FROM seasons");
  writer.Do("COMMIT");
}

void Database::Read(const Act& act) {
  std::unique_ptr<Connection> reader;
  {
    std::lock_guard guard(lock);
    if (!readers.empty()) {
      reader = std::move(readers.back());
      readers.pop_back();
    }
  }
  if (!reader) reader = std::make_unique<Connection>(file);
  reader->Do("BEGIN");
  try {
    act(*reader);
  } catch (...) {
    reader->Do("ROLLBACK");
    throw;
  }
  reader->Do("COMMIT");
  std::lock_guard guard(lock);
  if (readers.size() < mostAtRest) readers.push_back(std::move(reader));
}

void Database::Write(const Act& act) {
  Job job{act, nullptr};
  std::unique_lock guard(lock);
  queue.push_back(&job);
  changed.wait(guard, [&] { return job.isDone || !isWriting; });
  if (!job.isDone) {  // nobody writes: this thread does it for all who wait
    isWriting = true;
    std::vector<Job*> batch = std::exchange(queue, {});
    guard.unlock();
    Run(batch);
    guard.lock();
    isWriting = false;
    for (Job* each : batch) each->isDone = true;
    changed.notify_all();
  }
  guard.unlock();
  if (job.fault) std::rethrow_exception(job.fault);
}

void Database::Run(const std::vector<Job*>& batch) {
  try {
    writer.Do("BEGIN IMMEDIATE");
    for (Job* job : batch) {
      writer.Do("SAVEPOINT one");
      try {
        job->act(writer);
      } catch (...) {
        job->fault = std::current_exception();
        writer.Do("ROLLBACK TO one");
      }
      writer.Do("RELEASE one");
    }
    writer.Do("COMMIT");
  } catch (...) {  // the disk is full, say: nothing of it holds
    for (Job* job : batch) job->fault = std::current_exception();
    try {
      writer.Do("ROLLBACK");
    } catch (const std::exception&) {  // it was rolled back already
    }
  }
}

}  // namespace Server
