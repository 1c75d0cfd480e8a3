#include "game/online/wrappers.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/player_state.h"
#include "game/core/secret_key_manager.h"
#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

using Engine::Ref;
using Engine::Log::Info;
namespace Routes = Wire::Routes;

static const Engine::Settings& Settings() { return Engine::Platform::Current().settings; }

std::string GameServers::ProductionHost() { return Settings().Text("server.host"); }

std::string GameServers::SandboxHost() {
  const std::string host = Settings().Text("server.sandbox");
  return host.empty() ? ProductionHost() : host;
}

std::string GameServers::Host() { return LaunchFlags::Current().isCheat ? SandboxHost() : ProductionHost(); }

int GameServers::ProviderCode() {
  using Kind = Engine::DeviceService::Kind;
  using CorvelSaveLoad::AuthProvider;
  const Kind kind = Engine::Platform::Current().device->facts.kind;
  return int(kind == Kind::IPhone    ? AuthProvider::IOS_DEVICE
             : kind == Kind::Android ? AuthProvider::ANDROID_DEVICE
                                     : AuthProvider::WINDOWS_DEVICE);
}

ServerOption GameServers::Option(const Wire::Route& route, const std::string& host, std::string key) {
  ServerOption option(host, Settings().Int("server.port", route.port));
  option.ApiVersion = route.version;
  option.SecretKey = std::move(key);
  return option;
}

template <class Option>
static Option MakeOption(const Wire::Route& route, const std::string& host, std::string key) {
  Option option;
  static_cast<ServerOption&>(option) = GameServers::Option(route, host, std::move(key));
  return option;
}

void GameServerClient::TellNothing() const {
  if (const auto tell = onNothing) return tell();
  PopupUtils::ShowToastNoti(L::popup::no_data_found());
}

CorvelGameEvent::CorvelGameEvent()
    : service([this] {
        auto option = MakeOption<CorvelUtils::CorvelUtilsOption>(Routes::eventConditions, GameServers::Host(),
                                                                 SecretKeyManager::KeyGameEvent());
        option.GetEventDataCallback = Answer("Load", &CorvelGameEvent::OnLoadResult);
        option.GetListEventConditionCallBack = Answer("Load", &CorvelGameEvent::OnLoadEventConditionResult);
        option.GetRemoteConfigEventCallBack = Answer("Load", &CorvelGameEvent::OnLoadEventRemoteDataConfig);
        return option;
      }()) {}

void CorvelGameEvent::GetEventData() {
  Info("[Get Event Data] Load sent");
  service.GetEventInfo();
}

void CorvelGameEvent::GetListEventConditionData() { service.GetListEventConditionData(); }

void CorvelGameEvent::GetEventRemoteConfigData(const CorvelUtils::EventRemoteConfigInbound& inbound) {
  service.GetEventRemoteConfigData(inbound);
}

// Says how an upload ended.
template <class Class>
static auto Uploaded(Class& client, const char* log) {
  return [self = Ref<Class>(&client), log](int code) {
    Info(std::string(log) + " Update: logicCode=" + std::to_string(code));
    if (Class* client = self.Get(); client && client->OnUpdateRanking) client->OnUpdateRanking(code == 200);
  };
}

template <class Row>
static Drevan::RowOutbound Upload(int provider, const std::string& token, const Row& row, const char* log) {
  Drevan::RowOutbound request(provider, token);
  request.SetData(Engine::WriteJson(row, Engine::TypeNames::Yes));
  Info(std::string(log) + " sent");  // the row itself is nobody else's business
  return request;
}

CorvelTournament::CorvelTournament()
    : service([this] {
        auto option = MakeOption<CorvelTournamentMode::TournamentOption>(Routes::getTournament, GameServers::Host(),
                                                                         SecretKeyManager::KeyTournament());
        option.GetRankingTournamentCallback = Answer("Load Ranking Tournament", &CorvelTournament::OnLoadResult);
        option.GetTournamentInfoCallback = Answer("Load Tournament Info", &CorvelTournament::OnLoadInfoResult);
        option.GetRewardTournamentStatusCallback =
            Answer("Load Reward Status", &CorvelTournament::OnGetRewardTournamentStatusResult);
        option.UpdateRankingTournamentCallback = Uploaded(*this, "[Update Ranking Tournament]");
        return option;
      }()) {}

void CorvelTournament::LoadRanking(int provider, const std::string& token) {
  Info("[Get Ranking Tournament] Load sent");
  service.Load({provider, token});
}

void CorvelTournament::UpdateRanking(int provider, const std::string& token,
                                     const CorvelTournamentMode::RankingInbound& dataRanking) {
  service.UpdateRanking(Upload(provider, token, dataRanking, "[Update Ranking Tournament]"));
}

void CorvelTournament::LoadTournamentInfo(int provider, const std::string& token) {
  Info("[Get Tournament Info] Load info sent");
  service.LoadTournamentInfo({provider, token});
}

void CorvelTournament::LoadRewardTournamentStatus(int provider, const std::string& token) {
  Info("[Get Reward Tournament status] Load info sent");
  service.GetRewardTournamentStatus({provider, token});
}

void CorvelTournament::ClaimRewardTournament(int provider, const std::string& token) {
  Info("[Claim Reward Tournament] Load info sent");
  service.ClaimTournamentReward({provider, token});
}

CorvelRankingDefense::CorvelRankingDefense()
    : service([this] {
        auto option = MakeOption<CorvelRankingDefendMode::RankingDefenseOption>(Routes::getDefense, GameServers::Host(),
                                                                                SecretKeyManager::KeyRankingDefense());
        option.GetRankingDefenseCallback = Answer("Load", &CorvelRankingDefense::OnLoadResult);
        option.UpdateRankingDefenseCallback = Uploaded(*this, "[Update Ranking Defense]");
        return option;
      }()) {}

void CorvelRankingDefense::UpdateRanking(int provider, const std::string& token,
                                         const CorvelRankingDefendMode::RankingDefenseInbound& dataRanking) {
  service.UpdateRanking(Upload(provider, token, dataRanking, "[Update Ranking Defense]"));
}

void CorvelRankingDefense::Load(int provider, const std::string& token) {
  Info("[Get Ranking Defen] Load sent");
  service.Load({provider, token});
}

namespace Social {

CorvelPlayerBan::CorvelPlayerBan()
    : service([this] {
        auto option =
            MakeOption<CorvelUtils::CorvelUtilsOption>(Routes::ban, GameServers::Host(), Settings().Text("keys.ban"));
        option.GetBanDataCallback = Answer("Load", &CorvelPlayerBan::OnLoadPlayerBan);
        return option;
      }()) {}

void CorvelPlayerBan::LoadPlayerBan() {
  Info("[Get Player Ban] Load sent");
  service.GetBanInfo({GameServers::ProviderCode(), Port<PlayerState>::Get().TokenId()});
}

CorvelServerUtils::CorvelServerUtils() {
  auto option = MakeOption<CorvelUtils::CorvelUtilsOption>(Routes::location, GameServers::ProductionHost(),
                                                           SecretKeyManager::KeyServerUtils());
  option.GetLocationInfoCallback = [self = Ref<CorvelServerUtils>(this)](int code,
                                                                         const CorvelUtils::LocationInbound* answer) {
    Info("OnGetLocationInfo: logicCode=" + std::to_string(code));
    if (code == 0 && answer) Info("OnGetLocationInfo: inbound=" + Engine::WriteJson(*answer));
    if (self.Get()) self->onGetInfo(code, answer);
  };
  CorvelUtils::CorvelUtilsService(option).GetLocationInfo();
}

namespace GiftCode {

// A claim whose answer nobody heard may have counted. It is repeated as it was: by that the server knows it again.
static std::optional<::CorvelGiftCode::GiftCodeOutbound> unanswered;

CorvelGiftCode::CorvelGiftCode()
    : service([this] {
        auto option = MakeOption<::CorvelGiftCode::GiftCodeOption>(Routes::claimGift, GameServers::ProductionHost(),
                                                                   SecretKeyManager::KeyGiftCode());
        option.GameId = 6;
        auto answer = [this](std::string name, Engine::Signal<int, const std::string&> CorvelGiftCode::*event) {
          return [self = Ref<CorvelGiftCode>(this), name, event](int code, const std::string& data) {
            Info(name + ": logicCode=" + std::to_string(code));
            Info(name + ": data=" + data);
            if (self.Get()) (self.Get()->*event)(code, data);
          };
        };
        option.CheckGiftCodeCallback = answer("OnCheckGiftCode", &CorvelGiftCode::onCheckGiftCode);
        option.ClaimGiftCodeCallback = [self = Ref<CorvelGiftCode>(this),
                                        tell = answer("OnClaimGiftCode", &CorvelGiftCode::onClaimGiftCode)](
                                           int code, const std::string& data) {
          if (self.Get() && code != ::CorvelGiftCode::LogicCode::FAIL) unanswered.reset();
          tell(code, data);
        };
        return option;
      }()) {}

static ::CorvelGiftCode::GiftCodeOutbound MakeRequest(int provider, const std::string& token, const std::string& code) {
  ::CorvelGiftCode::GiftCodeOutbound request(provider, token);
  request.Code = code;
  return request;
}

void CorvelGiftCode::CheckGiftCode(int provider, const std::string& uniqueIdentifier, const std::string& giftcode) {
  Info("Check gift code sent");
  service.CheckGiftCode(MakeRequest(provider, uniqueIdentifier, giftcode));
}

void CorvelGiftCode::ClaimGiftCode(int provider, const std::string& uniqueIdentifier, const std::string& giftcode) {
  static std::int64_t lastTime = 0;
  if (!unanswered || unanswered->Token != uniqueIdentifier || unanswered->Code != giftcode) {
    unanswered = MakeRequest(provider, uniqueIdentifier, giftcode);
    lastTime = unanswered->CreateTime = std::max(unanswered->CreateTime, lastTime + 1);  // no two are alike
  }
  Info("Claim gift code sent");
  service.ClaimGiftCode(*unanswered);
}

}  // namespace GiftCode
}  // namespace Social
}  // namespace Drevan
