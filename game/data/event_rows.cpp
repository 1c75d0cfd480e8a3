#include "game/data/event_rows.h"

#include "engine/base/log.h"
#include "game/data/checks/table_check.h"
#include "game/data/event_tables.h"

namespace Drevan {

namespace {

template <class Row>
std::vector<Row> ReadRows(const std::string& name, const CorvelUtils::TableTexts& texts) {
  const std::string* text = texts.Find(name);
  if (!text) return {};
  ContentCheck content;
  std::vector<Row> rows = TableCheck(content).SentRows<Row>(name, *text);
  if (content.Faults().empty()) return rows;
  Engine::Log::Error("a table from the server: " + content.Faults().front());
  return {};
}

}  // namespace

EventRows::EventRows(int event, const CorvelUtils::TableTexts& texts) {
  const auto* source = GameContainer::Instance().GetCorvelEventCsvDatabase().GetDataByEventType(event);
  if (!source) return;  // it has nothing but its time
  std::size_t position = 0;
  VisitEventTables([&](int owner, auto rows) {
    if (owner != event || position >= source->listCsv.size()) return;
    using Rows = std::decay_t<decltype(rows())>;
    Rows now = ReadRows<typename Rows::value_type>(source->listCsv[position++], texts);
    hadAll = hadAll && !rows().empty();
    hasAll = hasAll && !now.empty();
    swaps.push_back([rows, now = std::move(now)]() mutable { std::swap(rows(), now); });
  });
}

void EventRows::Swap() {
  for (const auto& swap : swaps) swap();
}

}  // namespace Drevan
