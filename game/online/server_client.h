#pragma once

#include <functional>
#include <string>

#include "engine/base/log.h"
#include "engine/net/http.h"
#include "engine/record/record_json.h"
#include "wire/codec.h"
#include "wire/routes.h"

namespace Drevan {

// Where the requests of one family go, and how they are signed.
struct ServerOption {
  ServerOption(std::string host = {}, int port = 0) : Host(std::move(host)), Port(port) {}

  std::string Host;  // empty: the server that the game runs itself, with the port and the keys of that
  int Port;
  int ApiVersion = 1;
  std::string SecretKey;
};

// Speaks for all families of routes. Each request ends in exactly one call of its callback, whatever becomes of it; a
// callback that fails costs a line in the log.
class ServerClient {
 public:
  explicit ServerClient(ServerOption option) : option(std::move(option)) {}

  // The answer as it came.
  void Send(const Wire::Route& route, Wire::Fields fields, Engine::Http::Done done) const;
  // The answer's code, and what it says; without the latter when nothing could be read.
  template <class Model>
  void Ask(const Wire::Route& route, Wire::Fields fields, std::function<void(int, const Model*)> done) const {
    Send(route, std::move(fields), [&route, done = std::move(done)](const Engine::HttpReply& reply) {
      Model model;
      bool isRead = false;
      int code = route.FailureCode();
      try {
        const bool hasBody =
            reply.HasResponse() && !(route.reply == Wire::Route::Reply::SuccessPacked && reply.status != 200);
        if (reply.HasResponse() && !hasBody) code = reply.status;
        if (hasBody) {
          const Engine::Json json = ReadBody(route, reply);
          Engine::ReadJson(model, json, Engine::ReadMode::Lenient);
          isRead = true;
          code = CodeOf(route, reply, model);
        }
      } catch (const std::exception& error) {
        Engine::Log::Error(std::string(route.path) + ": " + error.what());
      }
      Call(done, code, isRead ? &model : nullptr);
    });
  }
  template <class... Arguments>
  static void Call(const std::function<void(Arguments...)>& callback, std::type_identity_t<Arguments>... arguments) {
    try {
      if (callback) callback(arguments...);
    } catch (const std::exception& error) {
      Engine::Log::Error(error.what());
    }
  }

  // Plain http stays on this machine.
  static bool IsThisMachine(const std::string& host);
  // The last request to another machine found nobody.
  static bool IsCutOff();

 private:
  static Engine::Json ReadBody(const Wire::Route& route, const Engine::HttpReply& reply);
  template <class Model>
  static int CodeOf(const Wire::Route& route, const Engine::HttpReply& reply, const Model& model) {
    if constexpr (requires { model.Code; }) {
      if (route.reply == Wire::Route::Reply::InBody) return model.Code;
    }
    return reply.status;
  }

  ServerOption option;
};

}  // namespace Drevan
