#pragma once

#include "engine/record/record.h"

namespace Drevan {

struct TipsProperties {
  int id = 0;
  std::string keyLocalize, keyTipName;
};
RECORD(TipsProperties, id, keyLocalize, keyTipName)

struct GameStatusData {
  std::vector<TipsProperties> status;
};
RECORD(GameStatusData, status)

struct GameTipsData {
  std::vector<TipsProperties> heroTips, towerTips, runeTips, spellTips, assetTips;
};
RECORD(GameTipsData, heroTips, towerTips, runeTips, spellTips, assetTips)

}  // namespace Drevan
