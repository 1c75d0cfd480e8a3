#pragma once

#include <functional>
#include <string>
#include <string_view>

// The program's only log. Errors that the player survives end here; a broken promise between callers is an exception.
namespace Engine::Log {

enum class Level { Debug, Info, Warning, Error };

void Write(Level level, std::string_view text);
inline void Debug(std::string_view text) { Write(Level::Debug, text); }
inline void Info(std::string_view text) { Write(Level::Info, text); }
inline void Warning(std::string_view text) { Write(Level::Warning, text); }
inline void Error(std::string_view text) { Write(Level::Error, text); }

// Logs a text of this kind and key only the first time it comes up.
void Once(Level level, std::string_view text);

// Ask before putting together a costly text.
bool Shows(Level level);
void SetLeast(Level level);

// Also hands each line to a listener (tests, the log viewer) until the token is destroyed.
class Listener {
 public:
  explicit Listener(std::function<void(Level, std::string_view)> hear);
  ~Listener();
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

 private:
  int id;
};

}  // namespace Engine::Log
