#include "game/profile/events/live_event.h"

#include "game/core/event_ids.h"
#include "game/data/open_events.h"
#include "game/profile/day.h"
#include "game/profile/events/base_event.h"

namespace Drevan {

const CorvelUtils::EventCondition* LiveEvent::Condition() const { return FindEventCondition(kind->id); }

bool LiveEvent::IsNewSeason() const {
  const CorvelUtils::EventCondition* open = Condition();
  return open && open->Season != seasonId && (seasonId == 0 || !IsClockInDoubt());
}

bool LiveEvent::HasTent() const { return kind->id < EventIds::EVENT_UPCOMING_HERO; }

// By number. Each file adds its own before the program begins.
static std::map<int, LiveEventKind>& Kinds() {
  static auto& kinds = *new std::map<int, LiveEventKind>;
  return kinds;
}

void LiveEventStates::Add(const LiveEventKind& kind) {
  if (!Kinds().emplace(kind.id, kind).second)
    throw std::logic_error("two live events have the number " + std::to_string(kind.id));
}

LiveEventStates::LiveEventStates() {
  for (const auto& [id, kind] : Kinds()) {
    all.push_back(kind.make());
    all.back()->kind = &kind;
  }
}

LiveEventStates::~LiveEventStates() = default;

LiveEvent* LiveEventStates::Find(int id) const {
  for (const auto& event : all)
    if (event->Kind().id == id) return &*event;
  return nullptr;
}

LiveEvent& LiveEventStates::At(int id) const {
  if (LiveEvent* event = Find(id)) return *event;
  throw std::logic_error("a live event that no AddLiveEvent names");
}

const Engine::Record& LiveEventStates::Parts() {
  static const Engine::Record& parts = *[] {
    std::vector<Engine::Field> fields;
    for (const auto& [id, kind] : Kinds()) fields.push_back({kind.part, 0, kind.type});
    return new Engine::Record(typeid(LiveEventStates), "LiveEventStates", std::move(fields));
  }();
  return parts;
}

}  // namespace Drevan
