#pragma once

#include <functional>

#include "game/data/open_events.h"

namespace Drevan {

// The tables of one live event, read from what a server sent. They count only while they are swapped in, all together.
class EventRows {
 public:
  EventRows(int event, const CorvelUtils::TableTexts& texts);

  bool HasAll() const { return hasAll; }     // none is missing, empty or faulty
  bool HasOthers() const { return hadAll; }  // those in use are there, too
  void Swap();                               // with those in use; the second time puts them back

 private:
  bool hasAll = true, hadAll = true;
  std::vector<std::function<void()>> swaps;
};

}  // namespace Drevan
