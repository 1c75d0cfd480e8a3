#pragma once

#include "engine/assets/assets.h"
#include "game/core/battle_entry.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/port.h"
#include "game/core/services/context.h"
#include "game/core/time/time_manager.h"
#include "game/data/game_container.h"
#include "game/data/open_events.h"
#include "tests/engine/widgets/stage.h"

namespace Drevan {

// What a failed comparison says in place of bytes.
template <class E>
requires std::is_enum_v<E>
void PrintTo(const E& value, std::ostream* out) { *out << "value " << std::int64_t(value); }
inline void PrintTo(const EventName& event, std::ostream* out) { *out << Engine::Name(event).Text(); }

// The process as it is when the program has just begun.
struct FreshProcess {
  static constexpr DateTime noon = DeviceClock::firstDay;

  FreshProcess();
  ~FreshProcess();
};

class GameTest : public Engine::WorldTest, protected FreshProcess {};

// The same with a window that nobody sees.
class GameStageTest : public Engine::StageTest, protected FreshProcess {};

}  // namespace Drevan
