#pragma once

#include "engine/widgets/list_view.h"

namespace Drevan {

// A long list whose rows hold several cells each:
//   ShowInRows(*scroller, spells, &SpellRow::cells, [](SpellCell& cell, const Spell& spell) { … });
template <class TRow, class TCell, class TItem, class TFill>
void ShowInRows(Engine::ListView& list, const std::vector<TItem>& items, std::vector<Engine::Ref<TCell>> TRow::*cells,
                TFill fill, std::size_t perRow = 4) {
  std::vector<std::vector<TItem>> rows;
  for (std::size_t i = 0; i < items.size(); i++) {
    if (i % perRow == 0) rows.emplace_back();
    rows.back().push_back(items[i]);
  }
  list.Show(rows, [cells, fill](TRow& row, const std::vector<TItem>& group) {
    for (std::size_t i = 0; i < (row.*cells).size(); i++) {
      TCell& cell = *(row.*cells)[i];
      cell.Object().SetActive(i < group.size());
      if (i < group.size()) fill(cell, group[i]);
    }
  });
}

}  // namespace Drevan
