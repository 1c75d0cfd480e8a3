#pragma once

#include <span>

namespace Drevan {

struct UserEventData;

// What the fair, the home screen, the daily pass and the badges know of an event that a server opens. A further event
// is a row here, its page in the layouts, and its own rules.
struct LiveEvent {
  int id;
  const char* name;                          // of its tab, in the sheet "game_event"
  bool (*canShow)(UserEventData& events);    // also opens and closes it
  bool (*isWaiting)(UserEventData& events);  // the player can take something
  void (*newDay)(UserEventData& events) = nullptr;
  void (*newSeason)(UserEventData& events) = nullptr;  // begins it where no book of quests does
};
std::span<const LiveEvent> LiveEvents();
const LiveEvent* FindLiveEvent(int id);

}  // namespace Drevan
