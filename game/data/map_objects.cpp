#include "game/data/map_objects.h"

#include "game/data/campaign.h"

namespace Drevan {

const ConditionOpenGate* HiddenGateData::GetConditonTrigger(int campaignId) const {
  for (const ConditionOpenGate& gate : conditionOpenGates)
    if (MapCampaignInfo::GetCampaignId(gate.worldId, gate.mapId, gate.modeId) == campaignId) return &gate;
  return nullptr;
}

}  // namespace Drevan
