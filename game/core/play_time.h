#pragma once

namespace Drevan {

// Quests count how long each mode is played. Tells them that a stretch of play in the battle's mode begins or ends.
void TellPlayTime(bool isOver);
// At midnight: each day counts its own part.
void PartPlayTime();

}  // namespace Drevan
