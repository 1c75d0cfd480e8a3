#include "server/office.h"
#include "server/read_model.h"
#include "wire/codec.h"

namespace Server {

using namespace CorvelUtils;

static Answer Location(const Call& call) {
  LocationInbound answer;
  answer.Code = CorvelUtils::LogicCode::SUCCESS;
  answer.SenderAddress = call.sender;
  answer.CurrentTimeInMillisecond = call.now;
  return {0, Engine::WriteJson(answer)};
}
static const Desk location{Wire::Routes::location, Location};

static Answer EventTimes(const Call& call) {
  EventTimeOutbound answer;
  for (const CalendarRow& row : call.office.tables.calendar) {
    const Tables::Window window = Tables::WindowOf(row, call.now);
    if (!answer.EventTimes) answer.EventTimes.emplace();
    answer.EventTimes->push_back({window.start, window.end, window.season, row.eventType, 0, window.start <= call.now});
  }
  return {200, Engine::WriteJson(answer)};
}
static const Desk eventTimes{Wire::Routes::eventTimes, EventTimes};

static Answer EventConditions(const Call& call) {
  EventConditionOutbound answer;
  for (const CalendarRow& row : call.office.tables.calendar) {
    const Tables::Window window = Tables::WindowOf(row, call.now);
    answer.EventConditions.push_back({window.start, window.end, window.season, row.eventType});
  }
  return {200, Engine::WriteJson(answer)};
}
static const Desk eventConditions{Wire::Routes::eventConditions, EventConditions};

// Names that no player may read, or that don't exist, are left out.
static Answer RemoteTables(const Call& call) {
  Engine::JsonWriter json;
  json.BeginObject();
  ReadText(call, [&](const Engine::Json& names) {
    if (!names.IsList() || names.Size() > 100) names.Fail("expected a list of names");
    std::set<std::string> sent;
    for (auto [key, name] : names)
      if (call.office.tables.Public(name.View()) && sent.insert(name.Text()).second)
        json.Key(name.View()).Value(call.office.tables.TextFor(name.View(), call.now));
  });
  return {200, json.EndObject().Take()};
}
static const Desk remoteTables{Wire::Routes::remoteTables, RemoteTables};

static Answer Ban(const Call& call) {
  PlayerBanOutbound answer;
  call.office.database.Read([&](Connection& database) {
    auto rows = database.Ask("SELECT notice FROM bans WHERE player = ?", Wire::PlayerId(call.Field("auth_token")));
    answer.BanStatus = rows.Next();
    if (answer.BanStatus) answer.BanNotice = rows.Text(0);
  });
  return {200, Engine::WriteJson(answer)};
}
static const Desk ban{Wire::Routes::ban, Ban};

void SetBan(Office& office, const std::string& typed, bool isBanned) {
  const std::string player = Wire::NormalCode(typed);
  office.database.Write([&](Connection& database) {
    if (!database.Ask("SELECT 1 FROM accounts WHERE player = ?", player).Next())
      throw std::runtime_error("there is no player " + player);
    if (isBanned) {
      database.Do("INSERT OR REPLACE INTO bans (player, notice) VALUES (?, '')", player);
    } else {
      database.Do("DELETE FROM bans WHERE player = ?", player);
    }
  });
}

static Answer LogTransaction(const Call& call) {
  auto record = ReadModel<CorvelLog::Transaction>(call);
  if (record.TransactionId.empty()) throw Refusal{Refusal::Unreadable, "no purchase"};
  Wire::Fields fields = call.fields;
  fields["auth_token"] = std::exchange(record.AuthToken, "");  // it is the login, and nobody may find it here
  const Call asPlayer{call.office, fields, call.body, call.now, call.sender};
  call.office.database.Write([&](Connection& database) {
    database.Do("INSERT OR IGNORE INTO purchases (number, account, time, record) VALUES (?, ?, ?, ?)",
                record.TransactionId, asPlayer.NeedAccount(database), call.now, Engine::WriteJson(record));
  });
  return {0, ""};
}
static const Desk logTransaction{Wire::Routes::logTransaction, LogTransaction};

}  // namespace Server
