#include "game/online/services.h"

#include <ctime>

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/services/store.h"

namespace Routes = Wire::Routes;
using CorvelSaveLoad::StringCompressor;
using Drevan::ServerClient;
using Wire::Fields;

static constexpr int refused = 5;

static std::int64_t Seconds() { return std::time(nullptr); }
static const Engine::DeviceService::Facts& Device() { return Engine::Platform::Current().device->facts; }

// Refuses what isn't valid, and asks the rest.
template <class Model, class Request>
static void AskAs(const ServerClient& client, const Wire::Route& route, const Request& request, Fields fields,
                  const std::function<void(int, const Model*)>& done) {
  if (!request.IsValid()) return ServerClient::Call(done, refused, nullptr);
  client.Ask<Model>(route, std::move(fields), done);
}

static void SendRow(const ServerClient& client, const Wire::Route& route, const Drevan::RowOutbound& request,
                    const std::function<void(int)>& done) {
  if (!request.IsValid()) return ServerClient::Call(done, refused);
  Fields fields = request.Fields();
  fields[Wire::body] = request.Data;
  client.Send(route, std::move(fields), [&route, done](const Engine::HttpReply& reply) {
    ServerClient::Call(done, reply.HasResponse() ? reply.status : route.FailureCode());
  });
}

namespace CorvelSaveLoad {

SaveOutbound::SaveOutbound(int provider, std::string token)
    : Provider(provider),
      Token(std::move(token)),
      DeviceModel(Device().model),
      DeviceName(Device().name),
      DeviceId(Device().id),
      CreatedTime(Seconds()) {}

void SaveOutbound::SetData(std::string_view data, CorvelSaveLoad::SnapshotType type, std::string description) {
  Data = StringCompressor::CompressString(data);
  SnapshotType = type;
  Description = std::move(description);
}

LoadOutbound::LoadOutbound(int provider, std::string token)
    : Provider(provider), Token(std::move(token)), CreatedTime(Seconds()) {}

LoadSpecificOutbound::LoadSpecificOutbound(std::string userName, std::string hashedPassword, std::string snapshotId)
    : UserName(std::move(userName)),
      HashedPassword(std::move(hashedPassword)),
      SnapshotId(std::move(snapshotId)),
      CreatedTime(Seconds()) {}

void SaveLoadService::Save(const SaveOutbound& request) const {
  if (!request.IsValid()) return ServerClient::Call(option.SaveCallback, refused);
  const Fields fields = {{"auth_provider", std::to_string(request.Provider)},
                         {"auth_token", request.Token},
                         {"snapshot_type", std::to_string(int(request.SnapshotType))},
                         {Wire::body, request.Data},
                         {"description", request.Description},
                         {"game_version", option.GameVersion},
                         {"device_model", request.DeviceModel},
                         {"device_name", request.DeviceName},
                         {"device_id", request.DeviceId},
                         {"created_time", std::to_string(request.CreatedTime)}};
  client.Ask<SaveLoadInbound>(Routes::save, fields, [done = option.SaveCallback](int code, const SaveLoadInbound*) {
    ServerClient::Call(done, code);
  });
}

void SaveLoadService::Load(const LoadOutbound& request) const {
  if (!request.IsValid()) return ServerClient::Call(option.LoadCallback, refused, nullptr);
  Load(Routes::load, {{"auth_provider", std::to_string(request.Provider)},
                      {"auth_token", request.Token},
                      {"game_version", option.GameVersion},
                      {"created_time", std::to_string(request.CreatedTime)}});
}

void SaveLoadService::Load(const LoadSpecificOutbound& request) const {
  Load(Routes::loadSpecific, {{"user_name", request.UserName},
                              {"hashed_password", request.HashedPassword},
                              {"snapshot_id", request.SnapshotId},
                              {"game_version", option.GameVersion},
                              {"created_time", std::to_string(request.CreatedTime)}});
}

void SaveLoadService::Load(const Wire::Route& route, Fields fields) const {
  client.Ask<SaveLoadInbound>(route, std::move(fields),
                              [done = option.LoadCallback](int code, const SaveLoadInbound* answer) {
                                if (code != LogicCode::SUCCESS || !answer)
                                  return ServerClient::Call(done, code, nullptr);
                                Snapshot snapshot{answer->PlayerId, {}};
                                try {
                                  snapshot.Data = StringCompressor::DecompressString(answer->Data);
                                } catch (const std::exception& error) {
                                  Engine::Log::Error(std::string("the loaded game: ") + error.what());
                                  return ServerClient::Call(done, LogicCode::FAIL, nullptr);
                                }
                                ServerClient::Call(done, code, &snapshot);
                              });
}

}  // namespace CorvelSaveLoad

namespace CorvelTournamentMode {

void TournamentService::UpdateRanking(const UpdateRankingOutbound& request) const {
  SendRow(client, Routes::updateTournament, request, option.UpdateRankingTournamentCallback);
}

void TournamentService::Load(const GetRankingOutbound& request) const {
  AskAs(client, Routes::getTournament, request, request.Fields(), option.GetRankingTournamentCallback);
}

void TournamentService::LoadTournamentInfo(const GetTournamentInfoOutbound& request) const {
  AskAs(client, Routes::tournamentInfo, request, request.Fields(), option.GetTournamentInfoCallback);
}

void TournamentService::GetRewardTournamentStatus(const GetTournamentInfoOutbound& request) const {
  AskAs(client, Routes::rewardStatus, request, request.Fields(), option.GetRewardTournamentStatusCallback);
}

void TournamentService::ClaimTournamentReward(const GetTournamentInfoOutbound& request) const {
  if (!request.IsValid()) return ServerClient::Call(option.GetTournamentInfoCallback, refused, nullptr);
  client.Send(Routes::claimReward, request.Fields(), {});
}

}  // namespace CorvelTournamentMode

namespace CorvelRankingDefendMode {

void RankingDefenseModeService::UpdateRanking(const UpdateRankingDefenseOutbound& request) const {
  SendRow(client, Routes::updateDefense, request, option.UpdateRankingDefenseCallback);
}

void RankingDefenseModeService::Load(const GetRankingDefenseModeOutbound& request) const {
  AskAs(client, Routes::getDefense, request, request.Fields(), option.GetRankingDefenseCallback);
}

}  // namespace CorvelRankingDefendMode

namespace CorvelGiftCode {

GiftCodeOutbound::GiftCodeOutbound(int provider, std::string token)
    : LoginOutbound(provider, std::move(token)), CreateTime(Seconds()) {}

void GiftCodeService::Ask(const Wire::Route& route, const GiftCodeOutbound& request,
                          std::function<void(int, std::string)> done) const {
  if (!request.IsValid()) return ServerClient::Call(done, refused, "");
  Fields fields = request.Fields();
  fields["code"] = request.Code;
  fields["game_id"] = std::to_string(option.GameId);
  fields["create_time"] = std::to_string(request.CreateTime);
  client.Ask<GiftCodeInbound>(
      route, std::move(fields), [done = std::move(done)](int code, const GiftCodeInbound* answer) {
        ServerClient::Call(done, code, code == LogicCode::SUCCESS && answer ? answer->Data : "");
      });
}

}  // namespace CorvelGiftCode

namespace CorvelUtils {

void CorvelUtilsService::GetLocationInfo() const {
  client.Ask(Routes::location, {{"created_time", std::to_string(Seconds())}}, option.GetLocationInfoCallback);
}

void CorvelUtilsService::GetEventInfo() const { client.Ask(Routes::eventTimes, {}, option.GetEventDataCallback); }

// The answer's members are the tables' own names.
void CorvelUtilsService::GetEventRemoteConfigData(const EventRemoteConfigInbound& request) const {
  client.Send(Routes::remoteTables, {{Wire::body, Engine::WriteJson(request.Data)}},
              [done = option.GetRemoteConfigEventCallBack](const Engine::HttpReply& reply) {
                TableTexts tables;
                try {
                  if (!reply.HasResponse()) throw std::runtime_error("no answer");
                  const Engine::Json json =
                      Engine::Json::Parse(StringCompressor::DecompressString(reply.body), "tables");
                  if (!json.IsObject()) json.Fail("expected an object");
                  for (auto [name, text] : json) tables[std::string(name)] = text.Text();
                } catch (const std::exception& error) {
                  Engine::Log::Error(std::string("tables from the server: ") + error.what());
                  return ServerClient::Call(done, Routes::remoteTables.FailureCode(), nullptr);
                }
                ServerClient::Call(done, reply.status, &tables);
              });
}

void CorvelUtilsService::GetListEventConditionData() const {
  client.Ask(Routes::eventConditions, {}, option.GetListEventConditionCallBack);
}

void CorvelUtilsService::GetBanInfo(const GetBanStatusInbound& request) const {
  AskAs(client, Routes::ban, request, request.Fields(), option.GetBanDataCallback);
}

}  // namespace CorvelUtils

namespace CorvelLog {

Transaction CorvelLogService::CreateTransactionLog(int authProvider, const std::string& authToken,
                                                   const std::string& gameVersion,
                                                   const Engine::StorePurchase& purchase) {
  const Engine::StoreProduct& product = purchase.product;
  Engine::JsonWriter shop, definition;
  shop.BeginObject().Key("localizedPriceString").Value(product.priceText).Key("localizedTitle").Value(product.title);
  shop.Key("localizedDescription").Value(product.description).Key("isoCurrencyCode").Value(product.currency);
  shop.Key("localizedPrice").Value(product.price).EndObject();
  definition.BeginObject().Key("id").Value(product.id).Key("storeSpecificId").Value(product.storeId);
  definition.Key("type").Value(product.isConsumable ? 0 : 1).Key("enabled").Value(product.isEnabled);
  definition.Key("payouts").BeginList().EndList().EndObject();
  return {authProvider,     authToken,   purchase.transactionId, shop.Take(),   definition.Take(),
          purchase.receipt, gameVersion, Device().model,         Device().name, Device().id};
}

bool CorvelLogService::LogPurchase(int authProvider, const std::string& authToken,
                                   const Engine::StorePurchase& purchase) const {
  try {
    const Transaction record = CreateTransactionLog(authProvider, authToken, option.GameVersion, purchase);
    client.Send(Routes::logTransaction, {{Wire::body, StringCompressor::CompressString(Engine::WriteJson(record))}},
                option.OnTransactionLogFinished);
    return true;
  } catch (const std::exception& error) {
    Engine::Log::Error(std::string("purchase log: ") + error.what());
    return false;
  }
}

}  // namespace CorvelLog
