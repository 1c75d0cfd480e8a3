#pragma once

namespace Drevan {

// Hands the tables' checks to the content check.
void InstallData();

}  // namespace Drevan
