#pragma once

#include "wire/models.h"

// Which live events are open, and what a server has to send for each.
namespace CorvelUtils {

struct CorvelEventCsvDatabase {
  struct Data {
    int eventType = 0;
    std::vector<std::string> listCsv;  // the names of its tables, in a fixed order
  };
  std::vector<Data> items;

  const Data* GetDataByEventType(int eventType) const;
};
RECORD(CorvelEventCsvDatabase::Data, eventType, listCsv)
RECORD(CorvelEventCsvDatabase, items)

struct OpeningEventData {
  std::optional<Engine::Dict<int, EventCondition>> DictEventConditions;  // none until a server has answered
};

}  // namespace CorvelUtils
