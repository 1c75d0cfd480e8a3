#pragma once

#include "engine/record/record.h"

namespace Corvel::UIFramework {

NAMED_ENUM(WindowPriority, ForceForeground, Enqueue)
// Which of the panels' layers one belongs to; later ones cover earlier ones.
NAMED_ENUM(PanelPriority, None, Prioritary, Tutorial, Loading, Blocker)

// What a window's layout says of it.
struct WindowProperties {
  bool hideOnForegroundLost = true;  // when a window that is no popup is shown over it
  WindowPriority windowQueuePriority = WindowPriority::ForceForeground;  // or wait until the current one closes
  bool isPopup = false;                // drawn over a darkened background, with the window below still to be seen
  bool isBgClose = false;              // a tap on that background closes it
  bool canNotKeyBack = false;          // the back key asks whether to quit instead of closing it
  bool backgroundTransparent = false;  // the background isn't darkened

  bool IsBgClose() const { return isPopup && isBgClose; }
};
RECORD(WindowProperties, hideOnForegroundLost, windowQueuePriority, isPopup, isBgClose, canNotKeyBack,
       backgroundTransparent)

struct PanelProperties {
  PanelPriority priority = PanelPriority::None;
};
RECORD(PanelProperties, priority)

// What a screen is opened with: any plain record, of a type that the screen alone knows.
class IScreenProperties {
 public:
  virtual ~IScreenProperties() = default;
};

template <class TRecord>
class PropertiesOf final : public IScreenProperties {
 public:
  PropertiesOf() = default;
  explicit PropertiesOf(TRecord value) : value(std::move(value)) {}
  TRecord value{};
};

struct NoProperties {};

}  // namespace Corvel::UIFramework

namespace Drevan {
using Corvel::UIFramework::NoProperties;
using Corvel::UIFramework::PanelPriority;
using Corvel::UIFramework::PanelProperties;
using Corvel::UIFramework::WindowPriority;
using Corvel::UIFramework::WindowProperties;
}  // namespace Drevan
