#pragma once

#include "engine/record/record.h"

namespace Drevan {

// The numbers that fill a description, one row of a table for each level. `column` is "active.cooldown", as the record
// names its list and the field in it; "%" behind it turns a fraction into a percentage.
std::vector<float> ShownValues(const Engine::Record& record, const void* table, std::string_view column);

// As texts, for one level; above the table its last row counts. `columns` stand with blanks between.
std::vector<std::string> ShownTexts(const Engine::Record& record, const void* table, std::string_view columns,
                                    int level);

// For an object of some kind of Table.
template <class Table>
const Engine::Record& RecordOfKind(const Table& table) {
  return Engine::RecordKind::Of(typeid(table), Engine::RecordOf<Table>());
}

// Calls `work` with each of the words between blanks.
template <class Work>
void ForEachWord(std::string_view words, Work work) {
  while (!words.empty()) {
    std::size_t end = std::min(words.find(' '), words.size());
    if (end) work(words.substr(0, end));
    words.remove_prefix(std::min(end + 1, words.size()));
  }
}

}  // namespace Drevan
