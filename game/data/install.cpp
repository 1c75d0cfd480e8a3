#include "game/install.h"

#include "game/data/checks/table_check.h"

namespace Drevan {

void InstallData() { ContentCheck::Add(CheckTables); }

}  // namespace Drevan
