#include "game/data/quest.h"

namespace Drevan {

void QuestBase::CopyQuestData(const QuestBase& from, int level) {
  questId = from.questId;
  targetType = from.targetType;
  questType = from.questType;
  haveGoto = from.haveGoto;
  if (infoQuests.empty() && !from.infoQuests.empty())
    infoQuests = {from.infoQuests[std::size_t(level) < from.infoQuests.size() ? std::size_t(level) : 0]};
}

}  // namespace Drevan
