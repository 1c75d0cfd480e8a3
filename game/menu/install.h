#pragma once

namespace Drevan {

// What scripts and checks may ask of the menus.
void InstallMenu();

}  // namespace Drevan
