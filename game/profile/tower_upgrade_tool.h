#pragma once

namespace Drevan {

// The stars of the world that the player is in: what its stages gave, less what the towers' levels cost. Kinds of stars
// are currencies: 8 for the normal mode and the first three levels, 9 for the nightmare and all above.
struct TowerUpgradeTool {
  static constexpr int NUMBER_OF_TOWER = 4;

  static int GetCollectedStars(int modeId);
  static int GetConsumedStars(int starId);
  static int GetRemainingStar(int starId);
  static bool IsEnoughIngredient(int need, int starId) { return GetRemainingStar(starId) >= need; }
  static int GetNeededStar(int moneyType);  // for all levels of all towers
  static int GetNeededStarForLevel(int towerId, int towerLevel, int starId);
  static bool IsActivated(int towerId, int towerLevel);
  static bool CanUpgrade(int starId);  // some tower's next level can be paid
};

}  // namespace Drevan
