#include "game/data/install.h"

#include "game/data/checks/table_check.h"

namespace Drevan {

static void CheckTables(ContentCheck& content) {
  TableCheck check(content);
  for (auto* each : {CheckUnitTables, CheckTowerTables, CheckSpellTables, CheckStageTables, CheckModeTables,
                     CheckItemTables, CheckShopTables, CheckEventTables})
    each(check);
  check.FindForgotten();
}

void InstallData() { ContentCheck::Add(CheckTables); }

}  // namespace Drevan
