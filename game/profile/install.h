#pragma once

namespace Drevan {

// Gives the rooms below what they ask of the player's state, and lets the frames save it. For each world anew.
void InstallProfile();

}  // namespace Drevan
