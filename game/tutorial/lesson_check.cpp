#include <set>

#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/towers.h"
#include "game/tutorial/lessons.h"
#include "game/tutorial/tutorial_manager.h"

namespace Drevan {

// What two towers cost, and the raise where one is taught: a lesson asks for no more than the stage gives.
static void CheckGold(ContentCheck& check) {
  const TowerRaiseCost& archers = GameContainer::Instance().GetTowerCost(2001);
  const int towers = archers.BuildCost() + GameContainer::Instance().GetTowerCost(2004).BuildCost();
  for (const auto& [stage, price] : {std::pair(0, towers + archers.GetLevelCost(2)), {1, towers}})
    if (const auto* map = GameContainer::Instance().GetMapData(0, stage, 0); !map || map->GetMapStatBase().gold < price)
      check.Fault(Format("stage 0_{0} begins with less gold than the {1} that its lesson spends", stage, price));
}

static void CheckWords(const StepTutorialData& row, const TutorialBase& step, ContentCheck& check) {
  if (!row.tooltip.empty()) check.NeedText("tutorial", row.tooltip);
  const auto* dialog = dynamic_cast<const DialogType*>(&step);
  if (!dialog || dialog->text) return;
  check.NeedText("tutorial", row.dialog, int(dialog->words.size()));
  if (!GameContainer::Instance().GetHeroData(row.speakerId))
    check.Fault(Format("lesson step {0}: there is no speaker {1}", row.tutorialId, row.speakerId));
}

void CheckLessons(const TutorialData& table, ContentCheck& check) {
  TutorialFactory steps;
  steps.InitialFactory();
  const auto next = [&](const StepTutorialData& row) {
    const int id = row.customizeNextTutorialId ? row.customizeNextTutorialId : row.tutorialId + 1;
    const TutorialBase* step = steps.GetTutorial(row.tutorialId);
    return step && step->then == TutorialBase::Then::Next ? id : 0;
  };
  std::set<int> known;
  for (const StepTutorialData& row : table.anyStepTutorialData) {
    const auto fault = [&](const char* what) { check.Fault(Format("lesson step {0} {1}", row.tutorialId, what)); };
    if (!known.insert(row.tutorialId).second) fault("stands twice in the table");
    const TutorialBase* step = steps.GetTutorial(row.tutorialId);
    if (!step) {
      fault("does nothing");
      continue;
    }
    CheckWords(row, *step, check);
    std::size_t length = 0;
    for (const StepTutorialData* at = &row; const int id = next(*at); length++) {
      at = table.GetStepTutorialData(id);
      if (!at || length > table.anyStepTutorialData.size()) {
        fault(at ? "leads in a circle" : "leads to one without a row");
        break;
      }
    }
  }
  for (int id = 0; id <= AnyTutorialConstants::MAX_TUTORIAL_ID; id++)
    if (steps.GetTutorial(id) && !known.contains(id)) check.Fault(Format("lesson step {0} has no row", id));
  CheckGold(check);
}

}  // namespace Drevan
