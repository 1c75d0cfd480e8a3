#include "engine/services/mailbox.h"

#include "engine/base/log.h"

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
  for (auto& [time, message] : due) {
    try {
      message();
    } catch (const std::exception& error) {
      Log::Error(std::string("answer from outside: ") + error.what());
    }
  }
}

}  // namespace Engine
