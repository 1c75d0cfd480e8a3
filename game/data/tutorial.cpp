#include "game/data/tutorial.h"

#include "game/data/rows.h"

namespace Drevan {

const StepTutorialData* TutorialData::GetStepTutorialData(int tutorialId) const {
  return FindRow(anyStepTutorialData, &StepTutorialData::tutorialId, tutorialId);
}

int TutorialData::CalculateCountTutorialInGroup(int groupId) const {
  auto isInGroup = [&](const StepTutorialData& step) { return step.groupId == groupId; };
  return int(std::count_if(anyStepTutorialData.begin(), anyStepTutorialData.end(), isInGroup));
}

std::vector<int> TutorialData::CalculateAnyGroups() const {
  std::vector<int> groups;
  for (const StepTutorialData& step : anyStepTutorialData)
    if (std::find(groups.begin(), groups.end(), step.groupId) == groups.end()) groups.push_back(step.groupId);
  return groups;
}

}  // namespace Drevan
