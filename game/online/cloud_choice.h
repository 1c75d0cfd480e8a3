#pragma once

#include <functional>
#include <string_view>

namespace Drevan {

class UserData;

// Two machines with one login take turns, and each has a game of its own. What lies in the cloud is known here when
// this copy has saved or loaded it. Any other may be the newer one: only the player lets go of it.
class CloudChoice {
 public:
  static bool IsKnown(std::string_view game);
  static void Know(std::string_view game);

  // Which of the two goes on? At once when he wished to save; else he hears of it at home, and once in a run. Without a
  // state the game in the cloud can't be read here: it stays there unless he puts this one in its place.
  static void Ask(std::string_view game, const UserData* state, bool isWished, std::function<void()> keepThis);
};

}  // namespace Drevan
