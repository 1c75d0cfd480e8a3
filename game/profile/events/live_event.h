#pragma once

#include "engine/record/record.h"
#include "game/profile/events/user_event_data.h"

namespace CorvelUtils {
struct EventCondition;
}

namespace Drevan {

// The player's side of an event that a server opens for some time: what is saved of it, and all that the fair, home,
// the daily pass and the quests ask about it. Most events are a SeasonEventUserData.
class LiveEvent {
 public:
  virtual ~LiveEvent() = default;

  virtual bool CheckCanShow() = 0;                  // also opens and closes it
  virtual bool IsWaiting() const { return false; }  // the player can take something
  virtual void HandleNewDay() {}
  virtual void BeginSeason() {}  // where no book of quests does

  const LiveEventKind& Kind() const { return *kind; }
  bool HasTent() const;                                  // at the fair
  const CorvelUtils::EventCondition* Condition() const;  // when it is open; none while no server lists it

  std::int64_t seasonId = 0;  // 0 before the first one
  bool IsNewSeason() const;   // the one that is open isn't the player's

 private:
  friend class LiveEventStates;
  const LiveEventKind* kind = nullptr;
};

struct LiveEventKind {
  int id;            // below EVENT_UPCOMING_HERO for those at the fair
  const char* name;  // of its tab, in the sheet "game_event"
  const char* part;  // of the player's state, as the save calls it
  const Engine::ValueType* type;
  std::unique_ptr<LiveEvent> (*make)();
};

template <class Event>
inline constexpr Engine::ValueType::Holder liveEventHolder = {
    [](const void* states) -> void* { return &static_cast<const LiveEventStates*>(states)->Get<Event>(); },
    [](void* states) -> void* { return &static_cast<LiveEventStates*>(states)->Get<Event>(); }, [](void*) {}, nullptr,
    nullptr};
template <class Event>
inline constexpr Engine::ValueType liveEventType = {
    .kind = Engine::ValueType::Kind::Holder, .element = &Engine::typeOf<Event>, .holder = &liveEventHolder<Event>};

// Stands once in the event's own file, behind its RECORD_OF:
//
//   static const AddLiveEvent<KitesUserData> kites{8, "kites_tab_name", "KitesUserData"};
template <class Event>
struct AddLiveEvent {
  AddLiveEvent(int id, const char* name, const char* part) {
    liveEventId<Event> = id;
    LiveEventStates::Add({id, name, part, &liveEventType<Event>,
                          []() -> std::unique_ptr<LiveEvent> { return std::make_unique<Event>(); }});
  }
};

}  // namespace Drevan
