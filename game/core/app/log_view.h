#pragma once

#include <deque>

#include "engine/base/log.h"
#include "game/core/services/singleton.h"

namespace Engine {
class Label;
}

namespace Drevan {

// The newest lines of the log over everything else, for testers.
class LogView : public Singleton<LogView> {
 public:
  static void Show(bool shows);

  void OnCreate() override;
  void OnUpdate() override;

 private:
  static constexpr std::size_t lines = 14;
  std::deque<std::string> newest;
  bool hasNews = false;
  Engine::Label* label = nullptr;  // on this very object
  Engine::Log::Listener listener{[this](Engine::Log::Level, std::string_view line) {
    newest.emplace_back(line.substr(0, 160));
    if (newest.size() > lines) newest.pop_front();
    hasNews = true;
  }};
};

}  // namespace Drevan
