#pragma once

#include "game/quests/quest_page.h"
#include "game/quests/quest_rows.h"

// The quests of live events: what they are called, how a row shows them, and how a page pays for them.
namespace Drevan {

// By what the quest counts. Events with words of their own ask here for the others.
std::string EventQuestTitle(const QuestItem& quest);

class EventQuestRow : public QuestRow {
 protected:
  std::string Title(const QuestItem& quest) const override { return EventQuestTitle(quest); }
};
COMPONENT_OF(EventQuestRow, QuestRow)

// Has a grey button while there is nothing to claim.
class WaitingQuestRow : public EventQuestRow {
 public:
  Engine::Ref<Engine::Button> btnDisable;
  Engine::Ref<Engine::Label> txtDisable;

 protected:
  void ShowState(const QuestItem& quest) override;
};
COMPONENT_OF(WaitingQuestRow, EventQuestRow, btnDisable, txtDisable)

class EventQuestPage : public QuestPage {
 public:
  Engine::Ref<Engine::Button> btnInfo;

  void OnCreate() override;

 protected:
  virtual std::string Rules() const = 0;   // behind the i
  virtual const char* Source() const = 0;  // of what is paid, in reports
  std::vector<Reward> Claim(const QuestItems& list) override;
};
COMPONENT_OF(EventQuestPage, QuestPage, btnInfo)

// Whatever events ask for today is done. For testers.
void FinishEventQuests();

}  // namespace Drevan
