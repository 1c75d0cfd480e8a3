#pragma once

#include "game/data/open_events.h"
#include "game/online/server_client.h"
#include "wire/models.h"

// The clients of the game's servers, one for each family of routes. A request without what it needs is refused with
// code 5 and never sent; a client that was destroyed meanwhile doesn't keep its answer from the callback.
namespace CorvelSaveLoad {

struct SaveOutbound {
  SaveOutbound(int provider, std::string token);
  void SetData(std::string_view data, SnapshotType type, std::string description);
  bool IsValid() const { return !Token.empty() && !Data.empty() && !Description.empty(); }

  int Provider;
  std::string Token, Data;  // packed
  CorvelSaveLoad::SnapshotType SnapshotType = SnapshotType::AUTO;
  std::string Description, DeviceModel, DeviceName, DeviceId;
  std::int64_t CreatedTime;
};

struct LoadOutbound {
  LoadOutbound(int provider, std::string token);
  bool IsValid() const { return !Token.empty(); }

  int Provider;
  std::string Token;
  std::int64_t CreatedTime;
};

struct LoadSpecificOutbound {
  LoadSpecificOutbound(std::string userName, std::string hashedPassword, std::string snapshotId);

  std::string UserName, HashedPassword, SnapshotId;
  std::int64_t CreatedTime;
};

struct SaveLoadOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  std::string GameVersion;
  std::function<void(int logicCode)> SaveCallback;
  std::function<void(int logicCode, const Snapshot* snapshot)> LoadCallback;
};

class SaveLoadService {
 public:
  explicit SaveLoadService(SaveLoadOption option) : option(std::move(option)), client(this->option) {}
  void Save(const SaveOutbound& request) const;
  void Load(const LoadOutbound& request) const;
  void Load(const LoadSpecificOutbound& request) const;

 private:
  void Load(const Wire::Route& route, Wire::Fields fields) const;
  SaveLoadOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelSaveLoad

namespace Drevan {

// Whose request it is.
struct LoginOutbound {
  LoginOutbound() = default;
  LoginOutbound(int provider, std::string token) { SetData(provider, std::move(token)); }
  void SetData(int provider, std::string token) {
    Provider = provider;
    Token = std::move(token);
  }
  bool IsValid() const { return !Token.empty(); }
  Wire::Fields Fields() const { return {{"auth_provider", std::to_string(Provider)}, {"auth_token", Token}}; }

  int Provider = 0;
  std::string Token;
};

// One with a row for a leaderboard.
struct RowOutbound : LoginOutbound {
  using LoginOutbound::LoginOutbound;
  void SetData(std::string_view json) { Data = CorvelSaveLoad::StringCompressor::CompressString(json); }
  bool IsValid() const { return !Token.empty() && !Data.empty(); }

  std::string Data;  // packed
};

}  // namespace Drevan

namespace CorvelTournamentMode {

using GetRankingOutbound = Drevan::LoginOutbound;
using GetTournamentInfoOutbound = Drevan::LoginOutbound;
using UpdateRankingOutbound = Drevan::RowOutbound;

struct TournamentOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  std::function<void(int)> UpdateRankingTournamentCallback;
  std::function<void(int, const RankingOutbound*)> GetRankingTournamentCallback;
  std::function<void(int, const TournamentInfoOutbound*)> GetTournamentInfoCallback;
  std::function<void(int, const SeasonRewardState*)> GetRewardTournamentStatusCallback;
};

class TournamentService {
 public:
  explicit TournamentService(TournamentOption option) : option(std::move(option)), client(this->option) {}
  void UpdateRanking(const UpdateRankingOutbound& request) const;
  void Load(const GetRankingOutbound& request) const;
  void LoadTournamentInfo(const GetTournamentInfoOutbound& request) const;
  void GetRewardTournamentStatus(const GetTournamentInfoOutbound& request) const;
  void ClaimTournamentReward(const GetTournamentInfoOutbound& request) const;  // nobody hears an answer

 private:
  TournamentOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelTournamentMode

namespace CorvelRankingDefendMode {

using GetRankingDefenseModeOutbound = Drevan::LoginOutbound;
using UpdateRankingDefenseOutbound = Drevan::RowOutbound;

struct RankingDefenseOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  std::function<void(int)> UpdateRankingDefenseCallback;
  std::function<void(int, const RankingDefenseOutbound*)> GetRankingDefenseCallback;
};

class RankingDefenseModeService {
 public:
  explicit RankingDefenseModeService(RankingDefenseOption option) : option(std::move(option)), client(this->option) {}
  void UpdateRanking(const UpdateRankingDefenseOutbound& request) const;
  void Load(const GetRankingDefenseModeOutbound& request) const;

 private:
  RankingDefenseOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelRankingDefendMode

namespace CorvelGiftCode {

struct GiftCodeOutbound : Drevan::LoginOutbound {
  GiftCodeOutbound(int provider, std::string token);
  bool IsValid() const { return !Token.empty() && !Code.empty(); }

  std::string Code;  // as the player typed it
  std::int64_t CreateTime;
};

struct GiftCodeOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  int GameId = 0;
  std::function<void(int, std::string)> CheckGiftCodeCallback, ClaimGiftCodeCallback;
};

class GiftCodeService {
 public:
  explicit GiftCodeService(GiftCodeOption option) : option(std::move(option)), client(this->option) {}
  void CheckGiftCode(const GiftCodeOutbound& request) const {
    Ask(Wire::Routes::checkGift, request, option.CheckGiftCodeCallback);
  }
  void ClaimGiftCode(const GiftCodeOutbound& request) const {
    Ask(Wire::Routes::claimGift, request, option.ClaimGiftCodeCallback);
  }

 private:
  void Ask(const Wire::Route& route, const GiftCodeOutbound& request, std::function<void(int, std::string)> done) const;
  GiftCodeOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelGiftCode

namespace CorvelUtils {

using GetBanStatusInbound = Drevan::LoginOutbound;

struct EventRemoteConfigInbound {
  void SetData(std::vector<std::string> names) { Data = std::move(names); }
  std::vector<std::string> Data;
};

struct CorvelUtilsOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  std::function<void(int, const LocationInbound*)> GetLocationInfoCallback;
  std::function<void(int, const EventTimeOutbound*)> GetEventDataCallback;
  std::function<void(int, const PlayerBanOutbound*)> GetBanDataCallback;
  std::function<void(int, const TableTexts*)> GetRemoteConfigEventCallBack;
  std::function<void(int, const EventConditionOutbound*)> GetListEventConditionCallBack;
};

class CorvelUtilsService {
 public:
  explicit CorvelUtilsService(CorvelUtilsOption option) : option(std::move(option)), client(this->option) {}
  void GetLocationInfo() const;
  void GetEventInfo() const;
  void GetEventRemoteConfigData(const EventRemoteConfigInbound& request) const;
  void GetListEventConditionData() const;
  void GetBanInfo(const GetBanStatusInbound& request) const;

 private:
  CorvelUtilsOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelUtils

namespace Engine {
struct StorePurchase;
}

namespace CorvelLog {

struct LogOption : Drevan::ServerOption {
  using ServerOption::ServerOption;
  std::string GameVersion;
  std::function<void(const Engine::HttpReply&)> OnTransactionLogFinished;
};

class CorvelLogService {
 public:
  explicit CorvelLogService(LogOption option) : option(std::move(option)), client(this->option) {}
  bool LogPurchase(int authProvider, const std::string& authToken, const Engine::StorePurchase& purchase) const;
  static Transaction CreateTransactionLog(int authProvider, const std::string& authToken,
                                          const std::string& gameVersion, const Engine::StorePurchase& purchase);

 private:
  LogOption option;
  Drevan::ServerClient client;
};

}  // namespace CorvelLog
