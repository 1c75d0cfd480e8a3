#pragma once

namespace Drevan {

// popup_tower_unlock: towers can be raised to a level, or learn this far one of their skills.
struct PopupTowerUnlockProperty {
  int branch = 0;  // 0: the tower itself; else the skill, from 1
  int level = 1;
};

}  // namespace Drevan
