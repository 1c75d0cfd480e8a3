#pragma once

#include "engine/base/ref.h"
#include "engine/base/signal.h"
#include "game/online/services.h"

// What the game's rooms ask its servers through. Whoever asks sets the callback first; it is called for answers that
// say something. Where nothing came, the player is told so, unless `onNothing` takes that over: what the game asks by
// itself fails silently.
namespace Drevan {

struct GameServers {
  // Empty: the server that the game runs itself.
  static std::string ProductionHost();
  static std::string SandboxHost();  // for testers
  static std::string Host();         // the one of these that counts now
  static int ProviderCode();         // of the running platform
  // Where these routes are found.
  static ServerOption Option(const Wire::Route& route, const std::string& host, std::string key);
};

class GameServerClient : public Engine::Tracked {
 public:
  std::function<void()> onNothing;

 protected:
  void TellNothing() const;
  template <class Model>
  void Take(const char* log, int code, const Model* model, const std::function<void(int, const Model&)>& callback) {
    Engine::Log::Info(std::string(log) + ": logicCode=" + std::to_string(code));
    if (!model || code == 404) return TellNothing();
    if (const auto tell = callback) tell(code, *model);  // a copy: whoever hears it may let go of this client
  }
  // Answers go to the client that asked, if it still lives.
  template <class Class, class Model>
  auto Answer(const char* log, std::function<void(int, const Model&)> Class::*callback) {
    return [self = Engine::Ref<Class>(static_cast<Class*>(this)), log, callback](int code, const Model* model) {
      if (Class* client = self.Get()) client->Take(log, code, model, client->*callback);
    };
  }
};

class CorvelGameEvent : public GameServerClient {
 public:
  CorvelGameEvent();
  void GetEventData();
  void GetListEventConditionData();
  void GetEventRemoteConfigData(const CorvelUtils::EventRemoteConfigInbound& inbound);

  std::function<void(int, const CorvelUtils::EventTimeOutbound&)> OnLoadResult;
  std::function<void(int, const CorvelUtils::EventConditionOutbound&)> OnLoadEventConditionResult;
  std::function<void(int, const CorvelUtils::TableTexts&)> OnLoadEventRemoteDataConfig;

 private:
  CorvelUtils::CorvelUtilsService service;
};

class CorvelTournament : public GameServerClient {
 public:
  CorvelTournament();
  void LoadRanking(int provider, const std::string& token);
  void UpdateRanking(int provider, const std::string& token, const CorvelTournamentMode::RankingInbound& dataRanking);
  void LoadTournamentInfo(int provider, const std::string& token);
  void LoadRewardTournamentStatus(int provider, const std::string& token);
  void ClaimRewardTournament(int provider, const std::string& token);

  std::function<void(int, const CorvelTournamentMode::RankingOutbound&)> OnLoadResult;
  std::function<void(int, const CorvelTournamentMode::TournamentInfoOutbound&)> OnLoadInfoResult;
  std::function<void(int, const CorvelTournamentMode::SeasonRewardState&)> OnGetRewardTournamentStatusResult;
  std::function<void(bool)> OnUpdateRanking;

 private:
  CorvelTournamentMode::TournamentService service;
};

class CorvelRankingDefense : public GameServerClient {
 public:
  CorvelRankingDefense();
  void UpdateRanking(int provider, const std::string& token,
                     const CorvelRankingDefendMode::RankingDefenseInbound& dataRanking);
  void Load(int provider, const std::string& token);

  std::function<void(int, const CorvelRankingDefendMode::RankingDefenseOutbound&)> OnLoadResult;
  std::function<void(bool)> OnUpdateRanking;

 private:
  CorvelRankingDefendMode::RankingDefenseModeService service;
};

namespace Social {

class CorvelPlayerBan : public GameServerClient {
 public:
  CorvelPlayerBan();
  void LoadPlayerBan();

  std::function<void(int, const CorvelUtils::PlayerBanOutbound&)> OnLoadPlayerBan;

 private:
  CorvelUtils::CorvelUtilsService service;
};

// Asks where the player is and what time it is, as soon as it is made.
class CorvelServerUtils : public Engine::Tracked {
 public:
  CorvelServerUtils();
  Engine::Signal<int, const CorvelUtils::LocationInbound*> onGetInfo;
};

namespace GiftCode {

class CorvelGiftCode : public Engine::Tracked {
 public:
  CorvelGiftCode();
  void CheckGiftCode(int provider, const std::string& uniqueIdentifier, const std::string& giftcode);
  void ClaimGiftCode(int provider, const std::string& uniqueIdentifier, const std::string& giftcode);
  static int GetProvider() { return GameServers::ProviderCode(); }

  Engine::Signal<int, const std::string&> onCheckGiftCode, onClaimGiftCode;

 private:
  ::CorvelGiftCode::GiftCodeService service;
};

}  // namespace GiftCode
}  // namespace Social
}  // namespace Drevan
