#pragma once

namespace Drevan {

// Makes all enemies of the tables known as templates, also those without a file.
void InstallUnits();

}  // namespace Drevan
