#include "engine/draw/graphics.h"
#include "engine/program/bench.h"
#include "engine/time/frame.h"
#include "engine/widgets/canvas.h"
#include "game/core/app/load_scene.h"
#include "game/core/assets/read_asset.h"
#include "game/core/time/time_manager.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/event_rows.h"
#include "game/data/game_container.h"
#include "game/data/open_events.h"
#include "game/screens/events.h"

namespace Drevan {

using namespace Engine;

// All six tents, with the tables that a server sends.
static void OpenTheFair() {
  GameContainer& data = GameContainer::Instance();
  auto& open = data.Get<CorvelUtils::OpeningEventData>().DictEventConditions.emplace();
  const std::int64_t now = TimeManager::NowInSeconds();
  for (const auto& source : data.GetCorvelEventCsvDatabase().items) {
    open[source.eventType] = {.StartTime = now, .EndTime = now + 86400, .Season = 1, .EventType = source.eventType};
    CorvelUtils::TableTexts tables;
    for (const std::string& table : source.listCsv) tables[table] = ReadAsset("CSV/Server/" + table, ".csv").value();
    EventRows(source.eventType, tables).Swap();
  }
}

// What its opening takes of a frame, up to the finished list of what is drawn.
static double Measure() {
  static bool isOpen = false;
  if (!std::exchange(isOpen, true)) {
    Scenes::Load(SceneName::Start);
    for (int i = 0; i < 60; i++) Frame::Run(1 / 60.f);
    OpenTheFair();
  }
  DrawList list(Graphics::Get().pictures);
  const double time = Bench::Milliseconds([&] {
    Open(ScreenIds::limited_event, {});
    Frame::Run(1 / 60.f);
    Canvas::DrawAll(list);
  });
  Close(ScreenIds::limited_event, false);
  for (int i = 0; i < 60; i++) Frame::Run(1 / 60.f);
  return time;
}

[[maybe_unused]] static const bool added = [] {
  Bench::Add("fair_opening", "ms", 5, Measure);
  return true;
}();

}  // namespace Drevan
