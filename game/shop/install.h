#pragma once

namespace Drevan {

void InstallShop();

}  // namespace Drevan
