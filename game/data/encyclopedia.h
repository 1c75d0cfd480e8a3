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

struct GameTip : TipsProperties {
  int fromStage = 0, toStage = 0;  // how many stages are won while it is read between two scenes
};
RECORD_OF(GameTip, TipsProperties, fromStage, toStage)

struct GameTipsData {
  std::vector<GameTip> heroTips, towerTips, runeTips, spellTips, assetTips;
};
RECORD(GameTipsData, heroTips, towerTips, runeTips, spellTips, assetTips)

}  // namespace Drevan
