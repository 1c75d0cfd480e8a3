#pragma once

namespace Drevan {

// Tells the data which heroes can be played.
void InstallHeroes();

}  // namespace Drevan
