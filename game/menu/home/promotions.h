#pragma once

#include <utility>

namespace Drevan {

// What opens by itself when the player lands at home: one thing at a time, and each as often as its record allows. What
// has no screen yet is passed over and stays due.
class Promotions {
 public:
  void NewVisit() { shownThisTime = std::exchange(isHeroNew, false); }
  // A hero has come: he is enough for this visit and the way back from his room.
  void WelcomeHero() { shownThisTime = isHeroNew = true; }
  // After every landing. False once something has opened.
  bool ShowPromotionWithoutCondition();
  // Only when nothing else had to be done there.
  void ShowPopupPromotion();
  bool TriggerOfferPackages();  // true when it opened nothing

 private:
  bool shownThisTime = false;  // something has opened by itself since home did
  bool isHeroNew = false;
};

}  // namespace Drevan
