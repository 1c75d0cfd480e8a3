#include "engine/base/guard.h"

#include "engine/base/log.h"

namespace Engine {

void Detail::LogException(const char* who) {
  try {
    throw;
  } catch (const std::exception& error) {
    Log::Error(std::string(who) + ": " + error.what());
  } catch (...) {
    Log::Error(std::string(who) + ": unknown exception");
  }
}

}  // namespace Engine
