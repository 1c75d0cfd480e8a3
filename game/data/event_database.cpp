#include "game/data/event_database.h"

namespace Drevan {

std::string EventDatabase::PathOf(std::string_view path) {
  const std::string folder = "CSV/GameOpsEvent/", name(path);
  for (const char* part : {"", "BattlePass/", "GloryRoad/", "OfferPackage/", "FirstPurchase/"})
    if (Tables::Exists(folder + part + name)) return folder + part + name;
  return {};
}

}  // namespace Drevan
