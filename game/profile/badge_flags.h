#pragma once

namespace Drevan {

// What badges show until it was looked at; forgotten when the program ends.
struct BadgeFlags {
  inline static bool openNewSpell = false;  // the player got a spell for the first time
};

}  // namespace Drevan
