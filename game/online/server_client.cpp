#include "game/online/server_client.h"

#include <chrono>

#include "engine/services/platform.h"
#include "game/online/own_server.h"

namespace Drevan {

using namespace std::chrono;
using Engine::HttpReply;
using Wire::Route;

static steady_clock::time_point foundNobody{};

bool ServerClient::IsThisMachine(const std::string& host) {
  return host == "localhost" || host == "::1" || host.starts_with("127.");
}

bool ServerClient::IsCutOff() {
  return steady_clock::now() - foundNobody < 10s && foundNobody != decltype(foundNobody){};
}

static Engine::HttpRequest Make(const ServerOption& option, const Route& route, Wire::Fields& fields) {
  fields["api_version"] = std::to_string(option.ApiVersion);
  if (!route.isSigned.empty()) fields["hash"] = Wire::Signature(route, fields, option.SecretKey);
  if (&route == &Wire::Routes::save) Wire::PackMetadata(fields);

  Engine::HttpRequest request;
  const bool isInside = ServerClient::IsThisMachine(option.Host);
  request.url =
      (isInside ? "http://" : "https://") + option.Host + ":" + std::to_string(option.Port) + "/" + route.path;
  request.isPost = route.isPost;
  const bool isForm = route.body == Route::Body::Form;
  if (isForm) request.headers = {{"api_version", fields["api_version"]}};
  for (const char* name : route.fields) (isForm ? request.form : request.headers).push_back({name, fields[name]});
  if (route.body == Route::Body::Packed || route.body == Route::Body::Names) request.body = fields[Wire::body];
  return request;
}

void ServerClient::Send(const Route& route, Wire::Fields fields, Engine::Http::Done done) const {
  if (!option.Host.empty()) {
    Engine::Platform::Current().http.Send(
        Make(option, route, fields), [done = std::move(done)](const HttpReply& reply) {
          foundNobody = reply.HasResponse() ? steady_clock::time_point() : steady_clock::now();
          Call(done, reply);
        });
    return;
  }
  OwnServer::Get().Reach([to = option, &route, fields = std::move(fields),
                          done = std::move(done)](const OwnServer::Access* own) mutable {
    if (!own) return Call(done, HttpReply());
    to.Host = "127.0.0.1";
    to.Port = own->port;
    if (auto key = own->keys.find(route.key); key != own->keys.end()) to.SecretKey = key->second;
    OwnServer::Get().NoteRequest(1);
    Engine::Platform::Current().http.Send(Make(to, route, fields), [done = std::move(done)](const HttpReply& reply) {
      OwnServer::Get().NoteRequest(-1);
      if (!reply.HasResponse()) OwnServer::Get().NoteFailure();
      Call(done, reply);
    });
  });
}

Engine::Json ServerClient::ReadBody(const Route& route, const HttpReply& reply) {
  const bool isPacked = route.reply == Route::Reply::StatusPacked || route.reply == Route::Reply::SuccessPacked;
  Engine::Json json = Engine::Json::Parse(
      isPacked ? CorvelSaveLoad::StringCompressor::DecompressString(reply.body) : reply.body, "answer");
  if (!json.IsObject()) json.Fail("expected an object");
  return json;
}

}  // namespace Drevan
