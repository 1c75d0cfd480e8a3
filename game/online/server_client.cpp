#include "game/online/server_client.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "engine/base/log.h"
#include "engine/net/http.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/player_state.h"
#include "game/online/own_server.h"
#include "wire/codec.h"

namespace Drevan {

using namespace std::chrono;
using CorvelSaveLoad::StringCompressor;
using Engine::HttpReply;
using Engine::Platform;
using Wire::Route;

namespace {

constexpr int refused = 5, unreadable = 4000;

steady_clock::time_point foundNobody{};  // on another machine

const Engine::Settings& Settings() { return Platform::Current().settings; }

// Plain http stays on this machine.
bool IsThisMachine(const std::string& host) { return host == "localhost" || host == "::1" || host.starts_with("127."); }

Wire::Fields WhoAndWhere(const Route& route) {
  const Engine::DeviceService::Facts& device = Platform::Current().device->facts;
  const std::string now = std::to_string(std::time(nullptr));
  return {{"api_version", std::to_string(route.version)},
          {"auth_provider", std::to_string(GameServer::ProviderCode())},
          {"auth_token", Port<PlayerState>::Get().TokenId()},
          {"game_id", "6"},
          {"game_version", device.appVersion},
          {"device_model", device.model},
          {"device_name", device.name},
          {"device_id", device.id},
          {"created_time", now},
          {"create_time", now}};
}

Engine::HttpRequest Make(const Route& route, Wire::Fields fields, const std::string& address, std::string_view key) {
  if (!route.isSigned.empty()) fields["hash"] = Wire::Signature(route, fields, key);
  if (&route == &Wire::Routes::save) Wire::PackMetadata(fields);
  Engine::HttpRequest request{.url = address + "/" + route.path, .isPost = route.isPost};
  const bool isForm = route.body == Route::Body::Form;
  if (isForm) request.headers = {{"api_version", fields["api_version"]}};
  for (const char* name : route.fields) (isForm ? request.form : request.headers).push_back({name, fields[name]});
  if (!isForm) request.body = fields[Wire::body];
  return request;
}

void Read(const Route& route, const HttpReply& reply, const GameServer::Done<Engine::Json>& done) {
  const bool isInBody = route.reply == Route::Reply::InBody;
  int code = reply.HasResponse() && !isInBody ? reply.status : isInBody ? 1 : unreadable;
  Engine::Json json;
  try {
    if (reply.HasResponse() && route.reply != Route::Reply::Unread && (isInBody || code == 200)) {
      const bool isPacked = route.reply == Route::Reply::Packed;
      json = Engine::Json::Parse(isPacked ? StringCompressor::DecompressString(reply.body) : reply.body, "answer");
      if (!json.IsObject()) json.Fail("expected an object");
      if (isInBody) code = json["code"].Int(code);
    }
  } catch (const std::exception& error) {
    Engine::Log::Error(std::string(route.path) + ": " + error.what());
    code = isInBody ? 1 : unreadable;
  }
  Engine::Log::Info(std::string(route.path) + ": logicCode=" + std::to_string(code));
  try {
    done(code, code == (isInBody ? 0 : 200) ? &json : nullptr);
  } catch (const std::exception& error) {
    Engine::Log::Error(error.what());
  }
}

}  // namespace

std::string GameServer::Host() {
  const std::string sandbox = LaunchFlags::Current().isCheat ? Settings().Text("server.sandbox") : "";
  return sandbox.empty() ? Settings().Text("server.host") : sandbox;
}

int GameServer::ProviderCode() {
  using Kind = Engine::DeviceService::Kind;
  using CorvelSaveLoad::AuthProvider;
  const Kind kind = Platform::Current().device->facts.kind;
  return int(kind == Kind::IPhone    ? AuthProvider::IOS_DEVICE
             : kind == Kind::Android ? AuthProvider::ANDROID_DEVICE
                                     : AuthProvider::WINDOWS_DEVICE);
}

bool GameServer::IsReachable() {
  const std::string host = Host();
  if (host.empty()) return OwnServer::Get().IsUsable();
  const bool isCutOff = foundNobody != decltype(foundNobody){} && steady_clock::now() - foundNobody < 10s;
  return !isCutOff && (IsThisMachine(host) || Platform::Current().device->IsOnline());
}

void GameServer::Send(const Route& route, Wire::Fields fields, Done<Engine::Json> done) {
  fields.merge(WhoAndWhere(route));
  for (std::string_view name : route.fields)
    if ((name == "auth_token" || name == "code") && fields[std::string(name)].empty()) return done(refused, nullptr);
  if (route.body == Route::Body::Packed) fields[Wire::body] = StringCompressor::CompressString(fields[Wire::body]);
  Engine::Log::Info(std::string(route.path) + ": sent");

  const std::string host = route.isForTesters ? Host() : Settings().Text("server.host");
  if (!host.empty()) {
    const std::string address = (IsThisMachine(host) ? "http://" : "https://") + host + ":" +
                                std::to_string(Settings().Int("server.port", route.port));
    Platform::Current().http.Send(
        Make(route, std::move(fields), address, Settings().Text(std::string("keys.") + route.key)),
        [&route, done = std::move(done)](const HttpReply& reply) {
          foundNobody = reply.HasResponse() ? steady_clock::time_point() : steady_clock::now();
          Read(route, reply, done);
        });
    return;
  }
  OwnServer::Get().Reach(
      [&route, fields = std::move(fields), done = std::move(done)](const OwnServer::Access* own) mutable {
        if (!own) return Read(route, HttpReply(), done);
        const auto key = own->keys.find(route.key);  // none for what nobody signs
        OwnServer::Get().NoteRequest(1);
        Platform::Current().http.Send(Make(route, std::move(fields), "http://127.0.0.1:" + std::to_string(own->port),
                                           key == own->keys.end() ? "" : key->second),
                                      [&route, done = std::move(done)](const HttpReply& reply) {
                                        OwnServer::Get().NoteRequest(-1);
                                        if (!reply.HasResponse()) OwnServer::Get().NoteFailure();
                                        Read(route, reply, done);
                                      });
      });
}

}  // namespace Drevan
