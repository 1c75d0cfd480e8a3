#include "game/data/open_events.h"

#include "game/data/rows.h"

namespace CorvelUtils {

const CorvelEventCsvDatabase::Data* CorvelEventCsvDatabase::GetDataByEventType(int eventType) const {
  return Drevan::FindRow(items, &Data::eventType, eventType);
}

}  // namespace CorvelUtils
