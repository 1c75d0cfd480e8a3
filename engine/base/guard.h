#pragma once

#include <exception>
#include <string>

#include "engine/base/ref.h"

namespace Engine {

namespace Detail {
// Logs the exception that is being handled.
void LogException(const char* who);
}  // namespace Detail

// Runs a callback. Its exception is logged with the owner's name and goes no further, so that the neighbours go on.
template <class Act>
void Guarded(const Tracked* owner, Act&& act) {
  try {
    act();
  } catch (...) {
    Detail::LogException(owner ? owner->NameForLog() : "callback");
  }
}

}  // namespace Engine
