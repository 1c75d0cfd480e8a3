#pragma once

namespace Drevan {

// What waits in the events that have books of quests.
void AddEventBadges();

}  // namespace Drevan
