#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

// The shop's prices are in Acorns, pocket money that grows with each day on which the game is played. The purse belongs
// to the player's state: whoever goes back to an older game has its purse and its goods, and never the price of what he
// still has.
struct PocketMoney {
  static constexpr int aDay = 50, most = 2000;

  static int Acorns();
  static void AddDay();
  // The button looks too dear while the purse holds less than that costs. Empty for one that sells nothing now.
  static void Sell(Engine::Button& button, const std::string& productId);
  // The store asks before each purchase, and the price is taken with the grant.
  static void TeachStore();
};

// How many there are. It stands wherever something costs Acorns; a tap tells where they come from.
class PurseView : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> lbQuantity;
  Engine::Ref<Engine::Button> infoButton;

  void OnCreate() override;
  void OnEnable() override { Repaint(); }

 private:
  void Repaint();
};
COMPONENT(PurseView, lbQuantity, infoButton)

}  // namespace Drevan
