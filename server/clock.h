#pragma once

#include <cstdint>

namespace Server {

constexpr std::int64_t day = 86'400'000;  // in milliseconds

// Milliseconds since 1970. A game that plays by a clock of its own tells it, one number a line, on the standard input;
// what was told before a request holds for that request.
class Clock {
 public:
  static std::int64_t Now();
  static void FollowInput();
  static void WaitForInputEnd();  // the game is gone then
};

}  // namespace Server
