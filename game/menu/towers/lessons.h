#pragma once

#include <string>

namespace Drevan {

// What towers learn for good, for stars. Levels count from 1.
struct TowerSkillItem {
  int towerId = 0, towerLevel = 0;
  bool operator==(const TowerSkillItem&) const = default;

  int StarKind() const;  // the currency that pays for it
  int Price() const;     // 0 when nobody teaches it
  std::string Name() const;
  std::string Describe() const;
};

// Both save and tell the player why not.
struct Lessons {
  static bool Learn(const TowerSkillItem& lesson);
  // Forgets all that this world's towers know, and gives the stars back.
  static void Forget();
  static bool ForgetForGems();
};

}  // namespace Drevan
