#pragma once

namespace Drevan {

class HomeWindowController;

// What happens by itself soon after the home screen has come into sight: a new day begins, the player who comes from a
// battle is back at its stage, and what is new is announced.
void RunHomeStartFlow(HomeWindowController& home);

}  // namespace Drevan
