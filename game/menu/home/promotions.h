#pragma once

namespace Drevan {

// What opens by itself when the player lands at home: one thing at a time, and each as often as its record allows. What
// has no screen yet is passed over and stays due.
class Promotions {
 public:
  void NewVisit() { shownThisTime = false; }
  // After every landing. False once something has opened.
  bool ShowPromotionWithoutCondition();
  // Only when nothing else had to be done there.
  void ShowPopupPromotion();
  bool TriggerOfferPackages();  // true when it opened nothing

 private:
  bool shownThisTime = false;  // something has opened by itself since home did
};

}  // namespace Drevan
