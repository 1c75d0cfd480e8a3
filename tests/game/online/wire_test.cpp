#include <gtest/gtest.h>

#include "engine/base/random.h"
#include "engine/files/codec.h"
#include "engine/files/folders.h"
#include "engine/services/platform.h"
#include "engine/services/store.h"
#include "game/online/services.h"
#include "game/online/wrappers.h"
#include "tests/engine/net/loopback_server.h"

namespace Drevan {

using Engine::LoopbackServer;

// What each client says, byte by byte, and what it makes of fixed answers.
class ClientTest : public testing::Test {
 protected:
  ClientTest() {
    server.answer = [this](const std::string&) { return LoopbackServer::Reply(status, answer); };
  }

  template <class Option>
  Option At(int version = 1) {
    Option option("127.0.0.1", server.Port());
    option.ApiVersion = version;
    option.SecretKey = "key";
    return option;
  }
  void Settle() {
    for (int i = 0; i < 2000 && code == waiting; i++) {
      server.Pump();
      platform.Deliver(0.001);
    }
  }
  // The first line, then the names of the headers that the game itself chose.
  static std::string Shape(const std::string& request) {
    std::string shape = request.substr(0, request.find(" HTTP/"));
    std::size_t at = request.find("\r\n") + 2;
    while (request.substr(at, 2) != "\r\n") {
      const std::string name = request.substr(at, request.find(':', at) - at);
      if (name.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ") == name.npos) shape += " " + name;
      at = request.find("\r\n", at) + 2;
    }
    return shape;
  }
  static std::string Header(const std::string& request, const std::string& name) {
    const std::size_t at = request.find("\r\n" + name + ": ") + name.size() + 4;
    return request.substr(at, request.find("\r\n", at) - at);
  }
  static std::string Body(const std::string& request) { return request.substr(request.find("\r\n\r\n") + 4); }
  static std::string Sum(const std::string& text) { return Engine::Sha256Hex(text); }
  static std::string Unpack(const std::string& text) {
    return Engine::Gunzip(*Engine::FromBase64(text), 1 << 20).value();
  }
  static std::string Pack(const std::string& text) { return Engine::Base64(Engine::Gzip(text)); }

  static constexpr int waiting = -77;
  Engine::TemporaryFolder folder;
  Engine::Platform platform{Engine::Settings(), {folder.path, folder.path}};
  LoopbackServer server;
  std::string status = "200 OK", answer;
  int code = waiting;
};

TEST_F(ClientTest, Saves) {
  auto option = At<CorvelSaveLoad::SaveLoadOption>();
  option.GameVersion = "0.1.0";
  option.SaveCallback = [&](int c) { code = c; };
  CorvelSaveLoad::SaveOutbound save(10, "tok");
  save.SetData("{\"a\":1}", CorvelSaveLoad::SnapshotType::AUTO, "description");
  status = "500 Trouble";  // not looked at
  answer = "{\"code\":30}";
  CorvelSaveLoad::SaveLoadService(option).Save(save);
  Settle();
  EXPECT_EQ(code, 30);
  const std::string& request = server.requests.at(0);
  EXPECT_EQ(Shape(request), "POST /data/save_v2 api_version auth_provider auth_token metadata");
  EXPECT_EQ(Unpack(Body(request)), "{\"a\":1}");
  const std::string time = std::to_string(save.CreatedTime);
  const std::string signedText =
      "10tok0" + Body(request) + "description0.1.0" + save.DeviceModel + save.DeviceName + save.DeviceId + time + "key";
  EXPECT_EQ(Unpack(Header(request, "metadata")), "{\"0\":0,\"1\":\"description\",\"2\":\"0.1.0\",\"3\":\"" +
                                                     save.DeviceModel + "\",\"4\":\"" + save.DeviceName +
                                                     "\",\"5\":\"" + save.DeviceId + "\",\"6\":" + time + ",\"7\":\"" +
                                                     Sum(signedText) + "\"}");
  code = waiting;
  save.Description = "";
  CorvelSaveLoad::SaveLoadService(option).Save(save);
  EXPECT_EQ(code, 5);
  EXPECT_EQ(server.requests.size(), 1u);
}

TEST_F(ClientTest, Loads) {
  auto option = At<CorvelSaveLoad::SaveLoadOption>();
  option.GameVersion = "0.1.0";
  std::string data;
  option.LoadCallback = [&](int c, const CorvelSaveLoad::Snapshot* snapshot) {
    code = c;
    data = snapshot ? snapshot->Data : "none";
  };
  struct Case {
    std::string answer, data;
    int code;
  };
  for (const Case& each : {Case{"{\"code\":0,\"1\":7,\"2\":\"" + Pack("state") + "\"}", "state", 0},
                           {"{\"code\":30}", "none", 30},
                           {"{\"code\":0}", "none", 1},
                           {"", "none", 1},
                           {"null", "none", 1},
                           {"<html>", "none", 1}}) {
    code = waiting;
    answer = each.answer;
    const CorvelSaveLoad::LoadOutbound load(10, "tok");
    CorvelSaveLoad::SaveLoadService(option).Load(load);
    Settle();
    EXPECT_EQ(code, each.code) << each.answer;
    EXPECT_EQ(data, each.data) << each.answer;
    const std::string& request = server.requests.back();
    EXPECT_EQ(Shape(request), "POST /data/load api_version auth_provider auth_token game_version created_time hash");
    EXPECT_EQ(Header(request, "hash"), Sum("10tok0.1.0" + std::to_string(load.CreatedTime) + "key"));
  }
  code = waiting;
  CorvelSaveLoad::SaveLoadService(option).Load(CorvelSaveLoad::LoadSpecificOutbound("", "", ""));
  Settle();
  EXPECT_EQ(
      Shape(server.requests.back()),
      "POST /data/load/specific api_version user_name hashed_password snapshot_id game_version created_time hash");
}

TEST_F(ClientTest, AsksForTheTournament) {
  using namespace CorvelTournamentMode;
  auto option = At<TournamentOption>();
  bool hasOwn = true;
  std::string name;
  option.GetRankingTournamentCallback = [&](int c, const RankingOutbound* data) {
    code = c;
    hasOwn = data && data->MyRankingSeasonData;
    name = data ? data->ListRankingSeasonData.at(0).Name : "none";
  };
  option.UpdateRankingTournamentCallback = [&](int c) { code = c; };
  option.GetTournamentInfoCallback = [&](int c, const TournamentInfoOutbound*) { code = c; };
  const TournamentService service(option);
  answer = Pack("{\"0\":[{\"3\":\"Pip\",\"8\":90,\"50\":1}],\"4\":9}");
  service.Load({10, "tok"});
  Settle();
  EXPECT_EQ(code, 200);
  EXPECT_EQ(name, "Pip");
  EXPECT_FALSE(hasOwn);
  EXPECT_EQ(Shape(server.requests.back()), "GET /tournament/season/get auth_provider auth_token api_version");
  for (auto [line, text, expected] : {std::tuple("404 Not Found", "", 404), {"200 OK", "no base64!", 4000}}) {
    code = waiting;
    status = line;
    answer = text;
    service.Load({10, "tok"});
    Settle();
    EXPECT_EQ(code, expected);
    EXPECT_EQ(name, "none");
  }
  code = waiting;
  UpdateRankingOutbound row(10, "tok");
  row.SetData("");
  service.UpdateRanking(row);
  Settle();
  EXPECT_EQ(code, 200);
  const std::string& request = server.requests.back();
  EXPECT_EQ(Shape(request), "POST /tournament/season/update api_version auth_provider auth_token hash");
  EXPECT_EQ(Header(request, "hash"), Sum("10tok" + Body(request) + "key"));
  service.ClaimTournamentReward({10, ""});
  EXPECT_EQ(code, 5);
}

TEST_F(ClientTest, ClaimsGifts) {
  auto option = At<CorvelGiftCode::GiftCodeOption>(2);
  option.GameId = 6;
  std::string data;
  option.ClaimGiftCodeCallback = [&](int c, const std::string& text) { code = c, data = text; };
  CorvelGiftCode::GiftCodeOutbound gift(10, "tok");
  gift.Code = " moon ";
  answer = "{\"code\":0,\"data\":\"{}\"}";
  CorvelGiftCode::GiftCodeService(option).ClaimGiftCode(gift);
  Settle();
  EXPECT_EQ(code, 0);
  EXPECT_EQ(data, "{}");
  const std::string time = std::to_string(gift.CreateTime), &request = server.requests.back();
  EXPECT_EQ(Shape(request), "POST /giftcode/claim api_version");
  EXPECT_EQ(Body(request), "auth_provider=10&auth_token=tok&code=%20moon%20&game_id=6&create_time=" + time +
                               "&hash=" + Sum("10tokMOON6" + time + "key"));
}

// The gift may have been given: only the same request brings it again.
TEST_F(ClientTest, RepeatsAGiftClaimThatGotNoAnswer) {
  setenv("TRIAL_SERVER_HOST", "127.0.0.1", 1);
  setenv("TRIAL_SERVER_PORT", std::to_string(server.Port()).c_str(), 1);
  const Engine::TemporaryFolder own;
  Engine::Platform pointed{Engine::Settings("", "trial"), {own.path, own.path}};
  const Engine::Tracked listener;
  auto claim = [&](const char* reply) {
    answer = reply;
    code = waiting;
    Social::GiftCode::CorvelGiftCode client;  // each time the window is opened
    client.onClaimGiftCode.Add(&listener, [&](int c, const std::string&) { code = c; });
    client.ClaimGiftCode(10, "tok", "moon");
    for (int i = 0; i < 2000 && code == waiting; i++) {
      server.Pump();
      pointed.Deliver(0.001);
    }
    return Body(server.requests.back());
  };
  const std::string first = claim("oh");
  EXPECT_EQ(code, 1);
  EXPECT_EQ(claim("{\"code\":0}"), first);
  EXPECT_EQ(code, 0);
  EXPECT_NE(claim("{\"code\":51}"), first);
}

TEST_F(ClientTest, AsksForTimeEventsAndTables) {
  auto option = At<CorvelUtils::CorvelUtilsOption>();
  std::string said;
  option.GetLocationInfoCallback = [&](int c, const CorvelUtils::LocationInbound* data) {
    code = c;
    said = data ? std::to_string(data->CurrentTimeInMillisecond) : "none";
  };
  option.GetRemoteConfigEventCallBack = [&](int c, const CorvelUtils::TableTexts* data) {
    code = c;
    said = data ? data->at("a") : "none";
  };
  option.GetListEventConditionCallBack = [&](int c, const CorvelUtils::EventConditionOutbound* data) {
    code = c;
    said = data ? std::to_string(data->EventConditions.at(0).EndTime) : "none";
  };
  option.GetEventDataCallback = [&](int c, const CorvelUtils::EventTimeOutbound* data) {
    code = c;
    said = data && data->EventTimes ? std::to_string(data->EventTimes->at(0).StartTime) : "none";
  };
  const CorvelUtils::CorvelUtilsService service(option);
  auto ask = [&](const std::string& reply, auto act) {
    answer = reply;
    code = waiting;
    act();
    Settle();
    return std::to_string(code) + " " + said;
  };
  EXPECT_EQ(ask("{\"7\":5}", [&] { service.GetLocationInfo(); }), "1 5");
  const std::string time = Header(server.requests.back(), "created_time");
  EXPECT_EQ(Shape(server.requests.back()), "GET /location/get api_version created_time hash");
  EXPECT_EQ(Header(server.requests.back(), "hash"), Sum(std::to_string(std::stoll(time) + 1) + "key"));
  EXPECT_EQ(ask(Pack("{\"a\":\"x,y\"}"), [&] { service.GetEventRemoteConfigData({{"a", "b"}}); }), "200 x,y");
  EXPECT_EQ(Shape(server.requests.back()), "GET /remote/get api_version");
  EXPECT_EQ(Body(server.requests.back()), "[\"a\",\"b\"]");
  EXPECT_EQ(
      ask(Pack("{\"0\":[{\"startTime\":1,\"endTime\":2,\"type\":3}]}"), [&] { service.GetListEventConditionData(); }),
      "200 2");
  EXPECT_EQ(Shape(server.requests.back()), "GET /event/admin/get?event_type=-1 api_version");
  EXPECT_EQ(ask("{\"0\":[{\"0\":8}]}", [&] { service.GetEventInfo(); }), "200 8");
  status = "404 Not Found";
  EXPECT_EQ(ask("oh", [&] { service.GetListEventConditionData(); }), "4000 none");
}

TEST_F(ClientTest, LogsPurchasesAndDefense) {
  auto option = At<CorvelLog::LogOption>();
  option.OnTransactionLogFinished = [&](const Engine::HttpReply& reply) { code = reply.status; };
  Engine::StorePurchase purchase;
  purchase.transactionId = "T1";
  purchase.receipt = "R";
  EXPECT_TRUE(CorvelLog::CorvelLogService(option).LogPurchase(10, "tok", purchase));
  Settle();
  EXPECT_EQ(Shape(server.requests.back()), "POST /transaction/log api_version hash");
  EXPECT_EQ(Header(server.requests.back(), "hash"), Sum(Body(server.requests.back()) + "key"));
  EXPECT_TRUE(Unpack(Body(server.requests.back())).starts_with("{\"0\":10,\"1\":\"tok\",\"2\":\"T1\",\"3\":\"{"));

  auto defense = At<CorvelRankingDefendMode::RankingDefenseOption>();
  defense.GetRankingDefenseCallback = [&](int c, const auto*) { code = c; };
  code = waiting;
  status = "500 Trouble";
  CorvelRankingDefendMode::RankingDefenseModeService(defense).Load({10, "tok"});
  Settle();
  EXPECT_EQ(code, 500);
}

// Whatever a server answers, there is one callback and no crash.
TEST_F(ClientTest, SurvivesAlteredAnswers) {
  Engine::Log::SetLeast(Engine::Log::Level(int(Engine::Log::Level::Error) + 1));
  auto option = At<CorvelTournamentMode::TournamentOption>();
  int answers = 0;
  option.GetRankingTournamentCallback = [&](int c, const auto*) { answers++, code = c; };
  const CorvelTournamentMode::TournamentService service(option);
  const std::string text = "{\"0\":[{\"3\":\"Pip\",\"4\":[{\"0\":1001,\"1\":2}],\"8\":90,\"50\":1}],\"1\":{},\"4\":9}";
  const char* count = std::getenv("ALTERED_ANSWERS");
  const int rounds = count ? std::atoi(count) : 200;
  Engine::Random random(3);
  for (int i = 0; i < rounds; i++) {
    std::string altered = text;
    for (int n = random.Int(1, 4); n > 0; n--)
      altered[std::size_t(random.Int(0, int(text.size())))] = char(random.Int(0, 256));
    answer = Pack(altered);
    if (random.Chance(0.3f)) answer.resize(std::size_t(random.Int(0, int(answer.size()))));
    code = waiting;
    service.Load({10, "tok"});
    Settle();
  }
  EXPECT_EQ(answers, rounds);
  Engine::Log::SetLeast(Engine::Log::Level::Info);
}

}  // namespace Drevan
