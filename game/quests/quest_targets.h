#pragma once

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/quests/counted_quest.h"

namespace Drevan {

// What one kind of quest counts.
struct QuestTarget {
  // When what the player did before the quest began is counted too.
  enum class Before {
    First,  // when it is first bound
    Daily,  // also after it began anew
    Again,  // each time that it is bound
    Total,  // each time, in place of what was counted
  };

  QuestType type;
  TargetType target;
  const EventName* event;
  int (*amount)(CountedQuest& quest, const Engine::Payload& heard);  // what the event adds
  int (*before)(const QuestItem& quest) = nullptr;
  Before when = Before::First;

  // None for a pair that nothing counts.
  static const QuestTarget* Find(QuestType type, TargetType target);
};

int CountRunesOfLevel(const QuestItem& quest);  // held ones that have the level that it asks for

}  // namespace Drevan
