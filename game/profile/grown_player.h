#pragma once

namespace Drevan {

class UserData;

// Gives a player all that there is: heroes with runes, 300 runes, a finished campaign, progress in every event. For
// measuring and testing.
void GrowPlayer(UserData& user);

// How long such a player's state takes to be written and read.
void AddSaveBench();

}  // namespace Drevan
