#pragma once

#include <string_view>

#include "game/core/services/type_name.h"

// How tables are asked for their rows. Nothing here reads outside of them.
namespace Drevan {

void ReportMissingRow(std::string_view row, int index);  // once for each

// The row at that place, else the nearest one. A table without rows gives an empty one; both are reported.
template <class Row>
const Row& RowAt(const std::vector<Row>& rows, int index) {
  static const Row nothing{};
  if (index >= 0 && std::size_t(index) < rows.size()) return rows[std::size_t(index)];
  ReportMissingRow(Corvel::ContextSystem::ShortName<Row>(), index);
  return rows.empty() ? nothing : index < 0 ? rows.front() : rows.back();
}

// Levels count from 1.
template <class Row>
const Row& RowOfLevel(const std::vector<Row>& rows, int level) {
  return RowAt(rows, level - 1);
}
// What lies above or below the table is as good as its last or first row.
template <class Row>
const Row& RowUpToLevel(const std::vector<Row>& rows, int level) {
  return RowAt(rows, std::clamp(level - 1, 0, std::max(int(rows.size()) - 1, 0)));
}
template <class Row>
const Row* FindLevel(const std::vector<Row>& rows, int level) {
  return level >= 1 && std::size_t(level) <= rows.size() ? &rows[std::size_t(level - 1)] : nullptr;
}

// The first row whose field has this value, or none.
template <class Row, class Owner, class Field>
const Row* FindRow(const std::vector<Row>& rows, Field Owner::*field, const std::type_identity_t<Field>& value) {
  auto found = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.*field == value; });
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace Drevan
