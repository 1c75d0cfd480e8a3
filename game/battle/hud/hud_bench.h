#pragma once

namespace Drevan {

void InstallHudBench();

}  // namespace Drevan
