#pragma once

#include <functional>
#include <string>

#include "engine/base/ref.h"
#include "engine/record/record_json.h"
#include "wire/routes.h"

namespace Drevan {

// The game's server, or whichever the settings name. Everything is asked through here: who wants to know something new
// adds its row to wire/routes.h and asks for it.
class GameServer {
 public:
  // The answer is there only when the question succeeded.
  template <class Answer>
  using Done = std::function<void(int code, const Answer* answer)>;

  // Ends in exactly one call, whatever becomes of it. Whose question it is, from which machine and when goes along by
  // itself; `fields` hold what the route has besides, or what differs.
  template <class Answer>
  static void Ask(const Wire::Question<Answer>& question, std::type_identity_t<Done<Answer>> done,
                  Wire::Fields fields = {}) {
    Send(question, std::move(fields), [done = std::move(done)](int code, const Engine::Json* json) {
      Answer answer;
      if constexpr (!std::is_empty_v<Answer>)
        if (json) Engine::ReadJson(answer, *json, Engine::ReadMode::Lenient);
      if (done) done(code, json ? &answer : nullptr);
    });
  }

  static std::string Host();  // empty: the server that the game runs itself
  static int ProviderCode();  // of the running platform
  static bool IsReachable();

 private:
  static void Send(const Wire::Route& route, Wire::Fields fields, Done<Engine::Json> done);
};

// For whoever may be gone, or ask anew, before the answer comes: that is dropped with its client.
class ServerClient : public Engine::Tracked {
 public:
  template <class Answer>
  void Ask(const Wire::Question<Answer>& question, std::type_identity_t<GameServer::Done<Answer>> done,
           Wire::Fields fields = {}) const {
    const auto hear = [self = Engine::Ref<const ServerClient>(this), done = std::move(done)](int code, auto* answer) {
      if (self.Get()) done(code, answer);
    };
    GameServer::Ask(question, hear, std::move(fields));
  }
};

}  // namespace Drevan
