#include "game/data/rows.h"

#include "engine/base/log.h"
#include "game/core/base/text_format.h"

namespace Drevan {

void ReportMissingRow(std::string_view row, int index) {
  Engine::Log::Once(Engine::Log::Level::Error, Format("a table has no row {0} of {1}", index, row));
}

}  // namespace Drevan
