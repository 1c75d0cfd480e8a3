#pragma once

namespace Drevan {

class ContentCheck;

// Names what of a map lies under the battle's counters and buttons, or outside the screen, when a battle begins.
void CheckMapViews(ContentCheck& check);

}  // namespace Drevan
