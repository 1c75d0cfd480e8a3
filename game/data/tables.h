#pragma once

#include "game/data/event_database.h"
#include "game/data/game_container.h"
#include "game/data/rows.h"
#include "game/data/shop.h"

// Short ways to tables.
namespace Drevan {

template <class T>
const T& ShopTable() {
  return GameContainer::Instance().Get<ShopDataBase>().Get<T>();
}

template <class T>
T& EventTable() {
  return GameContainer::Instance().Get<EventDatabase>().Get<T>();
}
// Filled by a server.
template <class T>
T& OnlineEventTable() {
  return GameContainer::Instance().Get<EventDatabase>().GetEventOnline<T>();
}

}  // namespace Drevan
