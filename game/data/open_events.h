#pragma once

#include "engine/record/record.h"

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

// In the open set the times are seconds, in a server's answer milliseconds.
struct EventCondition {
  std::int64_t StartTime = 0, EndTime = 0, Season = 0;
  int EventType = 0;
};
RECORD(EventCondition, StartTime, EndTime, Season, EventType)

struct OpeningEventData {
  std::optional<Engine::Dict<int, EventCondition>> DictEventConditions;  // none until a server has answered
};

}  // namespace CorvelUtils
