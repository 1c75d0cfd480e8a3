#pragma once

// What screens of live events are opened with.
namespace Drevan {

struct LimitedEventWindowProperties {
  int tabId = 0;             // the event to open on
  bool isChangeTap = false;  // no: on the first one
};

}  // namespace Drevan
