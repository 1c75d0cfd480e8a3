#pragma once

namespace Drevan {

// Tells the units what kinds of enemies there are.
void InstallEnemies();

}  // namespace Drevan
