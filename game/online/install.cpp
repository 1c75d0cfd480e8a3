#include "game/install.h"

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/events/events.h"
#include "engine/program/drive.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/services/store.h"
#include "game/core/app/game_launch.h"
#include "game/core/app/load_scene.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/player_state.h"
#include "game/core/time/time_manager.h"
#include "game/data/game_container.h"
#include "game/data/open_events.h"
#include "game/online/attribution.h"
#include "game/online/check_version.h"
#include "game/online/cloud_save.h"
#include "game/online/event_sync.h"
#include "game/online/logins.h"
#include "game/online/own_server.h"
#include "game/online/reports.h"
#include "game/online/server_client.h"
#include "game/profile/account_data.h"
#include "game/profile/events/late_gifts.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/grown_player.h"
#include "game/profile/save_file.h"
#include "game/profile/user_data.h"

namespace Drevan {

namespace Routes = Wire::Routes;

namespace {

class GameServerQuestions : public ServerQuestions {
 public:
  bool IsReachable() override { return GameServer::IsReachable(); }

  // The game's own server is as new as the game: nobody waits for its word.
  bool HasPassedVersionCheck() override {
    const GameEventHandler* handler = GameEventHandler::Instance();
    return GameServer::Host().empty() || !handler || handler->MayStart();
  }

  void VerifyVersion(std::function<void()> goOn) override {
    CheckVersion::Instance()->VerifyGameVersion(std::move(goOn));
  }

  void AskTime(std::function<void(int, std::int64_t)> answer) override {
    time.emplace().Ask(Routes::location, [answer](int code, const CorvelUtils::LocationInbound* info) {
      if (info) Engine::Log::Info("OnGetLocationInfo: inbound=" + Engine::WriteJson(*info));
      answer(code, info ? info->CurrentTimeInMillisecond : 0);
    });
  }

  void AskBan(std::function<void(int, bool)> answer) override {
    ban.emplace().Ask(Routes::ban, [answer](int code, const CorvelUtils::PlayerBanOutbound* player) {
      answer(code, player && player->BanStatus);
    });
  }

 private:
  std::optional<ServerClient> time, ban;
};

class PurchasesToServer : public PurchasingLog {
 public:
  void LogPurchase(const Engine::StorePurchase& purchase) override {
    const AccountData& account = *User().accountData;
    const Engine::DeviceService::Facts& device = Engine::Platform::Current().device->facts;
    const Engine::StoreProduct& product = purchase.product;
    Engine::JsonWriter shop, definition;
    shop.BeginObject().Key("localizedPriceString").Value(product.priceText).Key("localizedTitle").Value(product.title);
    shop.Key("localizedDescription").Value(product.description).Key("isoCurrencyCode").Value(product.currency);
    shop.Key("localizedPrice").Value(product.price).EndObject();
    definition.BeginObject().Key("id").Value(product.id).Key("storeSpecificId").Value(product.storeId);
    definition.Key("type").Value(product.isConsumable ? 0 : 1).Key("enabled").Value(product.isEnabled);
    definition.Key("payouts").BeginList().EndList().EndObject();
    const CorvelLog::Transaction record{int(account.GetProvider()),
                                        account.tokenId.empty() ? account.userId : account.tokenId,
                                        purchase.transactionId,
                                        shop.Take(),
                                        definition.Take(),
                                        purchase.receipt,
                                        device.appVersion,
                                        device.model,
                                        device.name,
                                        device.id};
    GameServer::Ask(Routes::logTransaction,
                    [](int, const Wire::Nothing* heard) {
                      if (!heard) Engine::Log::Warning("the purchase log: no answer");
                    },
                    {{Wire::body, Engine::WriteJson(record)}});
  }
};

// "events 2 3 7": these, and no others, are open from now for a week, with the tables that a server would send. Each
// time is a season of its own.
void OpenEvents(std::span<const std::string> words) {
  auto& open = GameContainer::Instance().Get<CorvelUtils::OpeningEventData>().DictEventConditions.emplace();
  const auto& sources = GameContainer::Instance().GetCorvelEventCsvDatabase();
  const std::int64_t now = TimeManager::NowInSeconds();
  CorvelUtils::TableTexts tables;
  std::vector<int> ids;
  for (const std::string& word : words) {
    const int id = std::stoi(word);
    open[id] = {.StartTime = now, .EndTime = now + 7 * 86400, .Season = now / 60, .EventType = id};
    ids.push_back(id);
    if (const auto* source = sources.GetDataByEventType(id))
      for (const std::string& table : source->listCsv) {
        std::ifstream file(Engine::Assets::Find("CSV/Server/" + table, ".csv"));
        tables[table] = {std::istreambuf_iterator<char>(file), {}};
      }
  }
  if (GameEventHandler* handler = GameEventHandler::Instance()) handler->ParseDataEventOnline(ids, tables);
  UserEvents().lateGifts->Pay();  // of the seasons that end by this
  Engine::Events::Emit(GamePlayEvent::OnGetAllDataFromServer);
}

template <class T>
void Keep() {
  Engine::Scenes::Persist(T::Instance()->Object());
}

// What a player does on the profile, without it.
void CloudCommand(std::span<const std::string> words) {
  const std::string act = words.empty() ? "" : words.front();
  if (act == "login") {
    SocialTarnis::TarnisLoginGooglePlayGame().Login([](bool isLoggedIn) {
      if (isLoggedIn && SocialTarnis::LoadSaveUtilities::StoreLogin())
        Engine::Events::Emit(GamePlayEvent::OnLoginSuccess);
    });
  } else if (act == "save") {
    SocialTarnis::LoadSaveUtilities::AutoSave(true);
  } else if (act == "load") {
    Social::SaveLoad::CorvelSaveLoad().Load(GameServer::ProviderCode(), Port<PlayerState>::Get().TokenId());
  } else {
    throw std::runtime_error("cloud login, cloud save or cloud load");
  }
}

void AddScriptWords() {
  Engine::Drive::AddCommand("online", [](std::span<const std::string>) {
    OwnServer::Get().isOn = true;
    if (GameEventHandler* handler = GameEventHandler::Instance()) handler->GetDataServer();
  });
  Engine::Drive::AddCommand("cloud", CloudCommand);
  Engine::Drive::AddCommand("events", OpenEvents);
  Engine::Drive::AddCommand("player", [](std::span<const std::string> words) {
    const std::string what = words.empty() ? "" : words.front();
    if (what == "grown") return GrowPlayer(User());
    if (what == "lost") return SaveFile::Delete();
    if (what == "again") {  // as when he starts the game the next time
      UserData::SetData(SaveFile::Read(SaveFile::Write(User())));
      return LoadSceneUtils::LoadScene(SceneName::Start);
    }
    throw std::runtime_error("player grown, player lost or player again");
  });
  static int saves = 0;
  static Engine::Tracked listener;
  Engine::Events::Listen(GamePlayEvent::OnSaveData, &listener,
                         [] { saves += Engine::Events::Get<int>(GamePlayEvent::OnSaveData) == 0; });
  Engine::Drive::AddWord("online", [] {
    Engine::JsonWriter json;
    const auto& open = GameContainer::Instance().Get<CorvelUtils::OpeningEventData>().DictEventConditions;
    json.BeginObject().Key("login").Value(SocialTarnis::LoadSaveUtilities::IsAuthenticated() ? 1 : 0);
    json.Key("saves").Value(saves);
    json.Key("events").Value(open ? int(open->Size()) : -1);
    if (open)
      for (const auto& [event, condition] : *open) json.Key("event" + std::to_string(event)).Value(condition.Season);
    return json.EndObject().Take();
  });
}

}  // namespace

void InstallOnline(bool isScripted) {
  static GameServerQuestions questions;
  static PlayersCloudSave cloudSave;
  static PurchasesToServer purchases;
  Port<ServerQuestions>::Fill(questions);
  Port<CloudSave>::Fill(cloudSave);
  Port<PurchasingLog>::Fill(purchases);
  Port<Analytics>::Fill(FirebaseLogic::Instance());
  Port<BattleReports>::Fill(FirebaseLogic::Instance());
  Port<Attribution>::Fill(AppsflyerUtils::Instance());

  OwnServer& server = OwnServer::Get();
  server.followsScript = isScripted;
  server.isOn = !isScripted && Engine::Platform::Current().settings.Flag("server.on", true);
  Engine::Frame::At(Engine::Moment::Quit, [] { OwnServer::Get().Stop(); });

  using Order = GameLaunch::Order;
  GameLaunch::AddStep(Order::Analytics, "analytics", [] {
    const LaunchFlags& flags = LaunchFlags::Current();
    FirebaseLogic::Instance().Init(flags.isCheat && !Engine::Platform::Current().settings.Flag("cheat.tracking"));
  });
  GameLaunch::AddLateStep(Order::Analytics, "attribution", 3,
                          [] { AppsflyerUtils::Instance().Init(LaunchFlags::Current().isCheat); });
  GameLaunch::AddStep(Order::Social, "social network", [] {
    Keep<FacebookService>();
    FacebookService::Instance()->InitFB();
  });
  GameLaunch::AddStep(Order::LiveEvents, "login", SocialTarnis::LoadSaveUtilities::RenewLogin);
  GameLaunch::AddStep(Order::LiveEvents, "live events", [] {
    Keep<CheckVersion>();
    Keep<GameEventHandler>();
  });
  AddScriptWords();
}

}  // namespace Drevan
