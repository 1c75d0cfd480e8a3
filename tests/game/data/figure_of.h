#pragma once

#include "game/data/rows.h"
#include "game/data/shown_values.h"

namespace Drevan {

// A number in a unit's table whose rows only the unit's own file knows: FigureOf(enemy.Table(), "allSkill1.cooldown").
template <class Table>
float FigureOf(const Table& table, std::string_view column, int level = 1) {
  return RowUpToLevel(ShownValues(RecordOfKind(table), &table, column), level);
}

}  // namespace Drevan
