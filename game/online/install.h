#pragma once

namespace Drevan {

// Fills in all that the other rooms ask of the online services. A run by a script has no server until it asks for one
// with the command "online": so it stays quick, and the same each time.
void InstallOnline(bool isScripted);

}  // namespace Drevan
