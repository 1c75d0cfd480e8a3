#pragma once

namespace Drevan {

// The desktop's store charges nobody. So that its prices still mean something, they are paid from pocket money, which
// grows with each day on which the game is opened. It is kept beside the store's open purchases, not in the player's
// state.
struct PocketMoney {
  static constexpr int aDay = 50, most = 2000;  // cents

  static int Cents();
  static void AddDay();
  // The store asks before each purchase, and takes the price once the purchase is sure to be delivered.
  static void TeachStore();
};

}  // namespace Drevan
