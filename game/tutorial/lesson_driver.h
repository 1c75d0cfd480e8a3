#pragma once

#include <set>

#include "game/core/services/singleton.h"

namespace Drevan {

// Begins lessons when they are due and the screen is at rest, and watches those that run: nobody may be held by one
// whose target is gone.
class LessonDriver final : public Singleton<LessonDriver> {
 public:
  static void Start();  // from now on the player is taught
  static bool IsDueAtHome();
  // A player who has done what a lesson teaches needs it no more.
  static void CountWhatIsKnown();

  static bool IsAtRest(std::string_view screenId);  // it has come, and nothing lies over it
  static bool Hesitates(double seconds);            // the player hasn't touched anything for so long

  void OnUpdate() override;

 private:
  void Watch();
  void Begin();
  void GiveUp();

  double nextLook = 0, missingSince = 0, untouchedSince = 0;
  std::set<int> goneBack, givenUp;  // steps; first steps of lessons that failed since the start
  std::uint32_t battle = 0;         // that was looked at
  std::string screen;               // the same
};

}  // namespace Drevan
