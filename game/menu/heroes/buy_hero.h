#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

struct HeroCollectionInfo;

// The screen that sells a hero. Those of events begin on their first page, whichever another way opened last.
void OpenHeroOffer(const std::string& screenId);

// The ways to win a hero who isn't here yet: for real money, for the game's own, or on the screen of an offer or event
// that has him just now.
class BuyHeroButton : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buyButtonByGameMoney, buyButton, eventButton, buyButtonDisable;

  void SetHeroId(int id);
  std::string StorePrice() const;
  std::string GamePrice() const;

  void OnCreate() override;

 private:
  void ButtonClick();
  void BuyInStore();
  void BuyByGameMoney();

  int _heroId = 0;
  const HeroCollectionInfo* _heroCollectionInfo = nullptr;
};
COMPONENT(BuyHeroButton, buyButtonByGameMoney, buyButton, eventButton, buyButtonDisable)

}  // namespace Drevan
