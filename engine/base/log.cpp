#include "engine/base/log.h"

#include <cstdio>
#include <set>

namespace Engine::Log {

namespace {

struct State {
  Level least = Level::Info;
  std::set<std::string, std::less<>> said;
  std::map<int, std::function<void(Level, std::string_view)>> listeners;
  int nextId = 1;
};

State& Get() {
  static State& state = *new State;  // the last to speak are those that are destroyed after main
  return state;
}

}  // namespace

bool Shows(Level level) { return level >= Get().least || !Get().listeners.empty(); }

void SetLeast(Level level) { Get().least = level; }

void Write(Level level, std::string_view text) {
  State& state = Get();
  if (level >= state.least) {
    static constexpr const char* marks[] = {"debug: ", "", "warning: ", "error: "};
    std::fprintf(stderr, "%s%.*s\n", marks[int(level)], int(text.size()), text.data());
  }
  auto listeners = state.listeners;
  for (auto& [id, hear] : listeners) hear(level, text);
}

void Once(Level level, std::string_view text) {
  auto& said = Get().said;
  if (said.contains(text)) return;
  said.emplace(text);
  Write(level, text);
}

Listener::Listener(std::function<void(Level, std::string_view)> hear) : id(Get().nextId++) {
  Get().listeners[id] = std::move(hear);
}

Listener::~Listener() { Get().listeners.erase(id); }

}  // namespace Engine::Log
