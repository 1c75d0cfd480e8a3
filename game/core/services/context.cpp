#include "game/core/services/context.h"

namespace Corvel::ContextSystem {

Context& Context::Current() {
  static Context& current = *new Context;  // outlives whatever asks for it while the program ends
  return current;
}

void Context::Dispose() {
  container.Dispose();
  attributes.clear();
}

}  // namespace Corvel::ContextSystem
