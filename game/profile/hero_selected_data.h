#pragma once

#include "engine/record/record.h"

namespace Drevan::CampaignInfo::HeroSelect {

// One place in a team.
struct HeroSelectedData {
  int heroId = 0;  // 0 for an empty place
  int level = 0;
  int slot = 0;  // from 0
};
RECORD(HeroSelectedData, heroId, level, slot)

}  // namespace Drevan::CampaignInfo::HeroSelect

namespace Drevan {

using CampaignInfo::HeroSelect::HeroSelectedData;

inline std::vector<int> HeroIdsOf(const std::vector<HeroSelectedData>& team) {
  std::vector<int> ids;
  for (const HeroSelectedData& place : team) ids.push_back(place.heroId);
  return ids;
}

}  // namespace Drevan
