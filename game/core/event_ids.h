#pragma once

namespace Drevan {

// Kinds of live events.
struct EventIds {
  enum : int {
    TOURNAMENT_EVENT = 1,
    VIRAL_ONLINE,
    BINGO,
    EVENT_EXCHANGE,
    EVENT_IAP_POOL,
    EVENT_SEVEN_DAYS,
    EVENT_LUCKY_WHEEL,
    EVENT_UPCOMING_HERO = 30,
    BATTLEPASS,
    NEW_HERO_EVENT,
  };
};

}  // namespace Drevan
