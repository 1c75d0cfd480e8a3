#include "engine/base/json.h"
#include "server/office.h"
#include "server/read_model.h"

namespace Server {

using CorvelSaveLoad::SaveLoadInbound;

constexpr int kept = 10;  // of each account

// The game's state is the game's own: here it only has to be a document.
static Answer Save(const Call& call) {
  ReadText(call, [](const Engine::Json& json) {
    if (!json.IsObject()) json.Fail("expected an object");
  });
  if (call.Field("description").empty()) throw Refusal{Refusal::Unreadable, "no description"};
  SaveLoadInbound answer;
  call.office.database.Write([&](Connection& database) {
    const std::int64_t account = call.NeedAccount(database);
    answer.PlayerId = account;
    // The same request again is no other save.
    if (database.Ask("SELECT 1 FROM saves WHERE account = ? AND hash = ?", account, call.Field("hash")).Next()) return;
    database.Do("INSERT INTO saves (account, time, hash, version, data) VALUES (?, ?, ?, ?, ?)", account, call.now,
                call.Field("hash"), call.Field("game_version"), call.Field(Wire::body));
    database.Do(
        "DELETE FROM saves WHERE account = ?1 AND id <= (SELECT id FROM saves WHERE account = ?1 ORDER BY id DESC "
        "LIMIT 1 OFFSET ?2)",
        account, kept);
  });
  return {0, Engine::WriteJson(answer)};
}
static const Desk save{Wire::Routes::save, Save};

static Answer Load(const Call& call) {
  SaveLoadInbound answer;
  call.office.database.Read([&](Connection& database) {
    answer.PlayerId = call.Account(database);
    auto rows = database.Ask("SELECT data FROM saves WHERE account = ? ORDER BY id DESC LIMIT 1", answer.PlayerId);
    if (!rows.Next()) throw Refusal{Refusal::Nothing, "no save"};
    answer.Data = rows.Text(0);
  });
  return {0, Engine::WriteJson(answer)};
}
static const Desk load{Wire::Routes::load, Load};

// For testers, who look into any player's save.
static Answer LoadSpecific(const Call& call) {
  auto tester = call.office.options.testers.find(call.Field("user_name"));
  if (tester == call.office.options.testers.end() || tester->second != call.Field("hashed_password"))
    throw Refusal{Refusal::Nothing, "no such tester"};
  SaveLoadInbound answer;
  call.office.database.Read([&](Connection& database) {
    auto rows = database.Ask("SELECT account, data FROM saves WHERE id = ?", call.Number("snapshot_id"));
    if (!rows.Next()) throw Refusal{Refusal::Nothing, "no such save"};
    answer.PlayerId = rows.Long(0);
    answer.Data = rows.Text(1);
  });
  return {0, Engine::WriteJson(answer)};
}
static const Desk loadSpecific{Wire::Routes::loadSpecific, LoadSpecific};

}  // namespace Server
