#pragma once

namespace Drevan {

class ContentCheck;

// Names what of a map lies under the battle's counters and buttons, or outside the screen, when a battle begins, and
// buttons of waves that lie where people fight.
void CheckMapViews(ContentCheck& check);

}  // namespace Drevan
