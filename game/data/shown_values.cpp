#include "game/data/shown_values.h"

#include "game/core/base/text_format.h"
#include "game/data/rows.h"

namespace Drevan {

std::vector<float> ShownValues(const Engine::Record& record, const void* table, std::string_view column) {
  using Kind = Engine::ValueType::Kind;
  float factor = 1;
  if (column.ends_with('%')) {
    factor = 100;
    column.remove_suffix(1);
  }
  std::size_t dot = column.find('.');
  const Engine::Field* list = record.Find(column.substr(0, dot));
  std::vector<const Engine::Field*> path;  // into records of the row
  for (const Engine::Record* inside = list ? &list->type->element->record() : nullptr; dot != column.npos;) {
    const std::size_t from = dot + 1;
    dot = column.find('.', from);
    path.push_back(inside ? inside->Find(column.substr(from, dot - from)) : nullptr);
    if (!path.back()) throw std::logic_error(std::string(record.Name()) + " has no " + std::string(column));
    inside = dot != column.npos ? &path.back()->type->record() : nullptr;
  }
  if (path.empty()) throw std::logic_error(std::string(record.Name()) + " has no " + std::string(column));
  const Engine::Field* field = path.back();

  std::vector<float> values(list->type->list->size(list->In(table)));
  for (std::size_t i = 0; i < values.size(); i++) {
    const void* value = list->type->list->at(list->In(table), i);
    for (const Engine::Field* step : path) value = step->In(value);
    bool isWhole = field->type->kind == Kind::Whole;
    values[i] = factor * float(isWhole ? double(field->type->GetWhole(value)) : field->type->GetReal(value));
  }
  return values;
}

std::vector<std::string> ShownTexts(const Engine::Record& record, const void* table, std::string_view columns,
                                    int level) {
  std::vector<std::string> texts;
  ForEachWord(columns, [&](std::string_view column) {
    texts.push_back(Phrase("{0}", RowUpToLevel(ShownValues(record, table, column), level)));
  });
  return texts;
}

}  // namespace Drevan
