#pragma once

#include <optional>

#include "engine/widgets/controls.h"
#include "game/kit/reward_cells.h"
#include "game/profile/quest_item.h"

namespace Drevan {

// A quest on its page: what to do, how far it is, what it brings, and how to go on.
class QuestRow : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtProgress, txtClaimed;
  Engine::Ref<Engine::Button> btnClaim, btnGoto;
  Engine::Ref<Engine::Image> imgProgress;
  Engine::Ref<Engine::SceneObject> panelReward;
  std::vector<std::string>
      arrImgProgress;  // frames of its bar while it runs and when it is done; none: always the same

  void InitData(const std::shared_ptr<QuestItem>& quest, std::function<void(std::shared_ptr<QuestItem>)> claim);
  void OnCreate() override;

 protected:
  virtual std::string Title(const QuestItem& quest) const = 0;
  virtual int Done(const QuestItem& quest) const;                                 // of what it asks for
  virtual std::string Write(int amount) const { return std::to_string(amount); }  // of that
  virtual void ShowState(const QuestItem& quest);                                 // its buttons
  virtual void Go(QuestItem& quest) { quest.GoToTarget(); }
  static int NeedOf(const QuestItem& quest);

 private:
  std::optional<GridReward> rewards;
};
COMPONENT(QuestRow, txtTitle, txtProgress, txtClaimed, btnClaim, btnGoto, imgProgress, panelReward, arrImgProgress)

class ItemDailyQuestUi : public QuestRow {
 protected:
  std::string Title(const QuestItem& quest) const override;
};
COMPONENT_OF(ItemDailyQuestUi, QuestRow)

class ItemAchievementUi : public QuestRow {
 protected:
  std::string Title(const QuestItem& quest) const override;
};
COMPONENT_OF(ItemAchievementUi, QuestRow)

}  // namespace Drevan
