#include <algorithm>

#include "server/clock.h"
#include "server/office.h"
#include "server/read_model.h"

namespace Server {

namespace {

using CorvelGiftCode::GiftCodeInbound;
using CorvelGiftCode::LogicCode;

constexpr int thisGame = 6;
constexpr std::size_t longestCode = 40;

struct Gift {
  std::string family, rewards;
  int firstDay, lastDay, uses;
};

// As the game reads gifts.
std::string WriteRewards(const std::vector<GiftReward>& rewards) {
  Engine::JsonWriter json;
  json.BeginObject().Key("items");
  Engine::RecordWriter(json).Write(rewards);
  return json.EndObject().Take();
}

std::optional<Gift> Find(const Call& call, Connection& database, const std::string& code) {
  auto rows = database.Ask("SELECT family, rewards, first_day, last_day, uses FROM gifts WHERE code = ?", code);
  if (rows.Next()) return Gift{rows.Text(0), rows.Text(1), rows.Int(2), rows.Int(3), rows.Int(4)};
  for (const GiftCode& gift : call.office.tables.gifts)
    if (gift.code == code) return Gift{gift.family, WriteRewards(gift.rewards), gift.firstDay, gift.lastDay, gift.uses};
  return std::nullopt;
}

int FaultOf(const std::string& code) {
  auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-'; };
  if (code.empty() || code.size() > longestCode) return LogicCode::GIFT_CODE_LENGTH_INVALID;
  return std::all_of(code.begin(), code.end(), isLetter) ? LogicCode::SUCCESS : LogicCode::GIFT_CODE_INVALID;
}

GiftCodeInbound Look(const Call& call, Connection& database, const std::string& code, std::int64_t account) {
  if (const int fault = FaultOf(code)) return {fault, ""};
  if (call.Number("game_id") != thisGame) return {LogicCode::GAME_NOT_FOUND, ""};
  const std::optional<Gift> gift = Find(call, database, code);
  if (!gift) return {LogicCode::GIFT_CODE_NOT_FOUND, ""};
  if (database.Ask("SELECT 1 FROM gift_uses WHERE code = ? AND account = ?", code, account).Next())
    return {LogicCode::GIFT_CODE_IS_ALREADY_USED, ""};
  if (!gift->family.empty() &&
      database.Ask("SELECT 1 FROM gift_uses WHERE account = ? AND family = ?", account, gift->family).Next())
    return {LogicCode::ALREADY_CLAIMED_OTHER_FROM_SAME_GROUP, ""};
  const std::int64_t today = call.now / day;
  auto uses = database.Ask("SELECT count(*) FROM gift_uses WHERE code = ?", code);
  uses.Next();
  const bool isOver = today < gift->firstDay || (gift->lastDay && today > gift->lastDay);
  if (isOver || (gift->uses && uses.Int(0) >= gift->uses)) return {LogicCode::GIFT_CODE_IS_EXPIRED, ""};
  return {LogicCode::SUCCESS, gift->rewards};
}

}  // namespace

static Answer CheckGift(const Call& call) {
  GiftCodeInbound answer;
  call.office.database.Read([&](Connection& database) {
    answer = Look(call, database, Wire::NormalCode(call.Field("code")), call.Account(database));
  });
  return {answer.Code, Engine::WriteJson(answer)};
}
static const Desk checkGift{Wire::Routes::checkGift, CheckGift};

// Who asks again because the answer was lost gets the same gift, not another one.
static Answer ClaimGift(const Call& call) {
  GiftCodeInbound answer;
  call.office.database.Write([&](Connection& database) {
    const std::string code = Wire::NormalCode(call.Field("code"));
    const std::int64_t account = call.NeedAccount(database);
    // Not the signature: a server that was started anew has other keys.
    const std::string request = std::to_string(account) + ' ' + code + ' ' + call.Field("create_time");
    auto given = database.Ask("SELECT rewards FROM gift_answers WHERE request = ?", request);
    if (given.Next()) {
      answer = {LogicCode::SUCCESS, given.Text(0)};
      return;
    }
    answer = Look(call, database, code, account);
    if (answer.Code != LogicCode::SUCCESS) return;
    database.Do("INSERT INTO gift_uses (code, account, family) VALUES (?, ?, ?)", code, account,
                Find(call, database, code)->family);
    database.Do("INSERT INTO gift_answers (request, rewards) VALUES (?, ?)", request, answer.Data);
  });
  return {answer.Code, Engine::WriteJson(answer)};
}
static const Desk claimGift{Wire::Routes::claimGift, ClaimGift};

void AddGift(Office& office, const GiftCode& gift) {
  if (FaultOf(Wire::NormalCode(gift.code)) != LogicCode::SUCCESS)
    throw std::runtime_error("nobody can type " + gift.code + ": codes have letters, digits and -, " +
                             std::to_string(longestCode) + " at most");
  for (const GiftReward& reward : gift.rewards)
    if (!office.tables.Knows(reward))
      throw std::runtime_error("nobody can give " + reward.type + ":" + std::to_string(reward.id) + ":" +
                               std::to_string(reward.number));
  office.database.Write([&](Connection& database) {
    database.Do(
        "INSERT OR REPLACE INTO gifts (code, family, first_day, last_day, uses, rewards) VALUES (?, ?, ?, ?, ?, ?)",
        Wire::NormalCode(gift.code), gift.family, gift.firstDay, gift.lastDay, gift.uses, WriteRewards(gift.rewards));
  });
}

}  // namespace Server
