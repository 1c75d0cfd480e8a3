#pragma once

#include "game/data/enemies.h"
#include "game/data/shown_values.h"

namespace Drevan {

// The list of such rows in a unit's table, whatever it is called there; a table has one at most.
template <class Row, class Table>
const std::vector<Row>& RowsIn(const Table& table) {
  static const std::vector<Row> none;
  const void* whole = dynamic_cast<const void*>(&table);
  for (const Engine::Field& field : RecordOfKind(table).Fields())
    if (field.type == &Engine::typeOf<std::vector<Row>>) return *static_cast<const std::vector<Row>*>(field.In(whole));
  return none;
}

// What an enemy's skill does at its level.
template <class Row>
const Row& SkillRow(const EnemyData& enemy, int level) {
  return RowOfLevel(RowsIn<Row>(enemy), enemy.Known(level));
}

// The same of one who need not be there.
const EnemyData& EnemyTable(int enemyId);
template <class Row>
const Row& SkillRow(int enemyId, int level) {
  return SkillRow<Row>(EnemyTable(enemyId), level);
}

}  // namespace Drevan
