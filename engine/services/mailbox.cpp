#include "engine/services/mailbox.h"

#include "engine/base/guard.h"

namespace Engine {

Mailbox::~Mailbox() {
  isClosed = true;  // messages that are dropped may post others
  messages.clear();
}

void Mailbox::Post(std::function<void()> message, double delay) {
  if (!isClosed) messages.emplace(now + delay, std::move(message));
}

void Mailbox::Deliver(double seconds) {
  now += seconds;
  std::multimap<double, std::function<void()>> due;
  while (!messages.empty() && messages.begin()->first <= now) due.insert(due.end(), messages.extract(messages.begin()));
  for (auto& [time, message] : due) Guarded(nullptr, message);
}

}  // namespace Engine
