#pragma once

#include "engine/record/record.h"

namespace Corvel::UIFramework {

enum class WindowPriority { ForceForeground, Enqueue };
ENUM(WindowPriority, ForceForeground, Enqueue)
// Which of the panels' layers one belongs to; later ones cover earlier ones.
enum class PanelPriority { None, Prioritary, Tutorial, Loading, Blocker };
ENUM(PanelPriority, None, Prioritary, Tutorial, Loading, Blocker)

// What a screen is opened with. Each screen has a class of its own, derived from one of these.
class IScreenProperties {
 public:
  virtual ~IScreenProperties() = default;
};

// A window's layout says its flags, and they hold for whatever it is opened with that doesn't suppress them.
class WindowProperties : public IScreenProperties {
 public:
  WindowProperties() = default;
  explicit WindowProperties(bool suppressPrefabProperties)
      : hideOnForegroundLost(false), SuppressPrefabProperties(suppressPrefabProperties) {}
  WindowProperties(WindowPriority priority, bool hideOnForegroundLost, bool suppressPrefabProperties)
      : hideOnForegroundLost(hideOnForegroundLost),
        windowQueuePriority(priority),
        SuppressPrefabProperties(suppressPrefabProperties) {}

  bool hideOnForegroundLost = true;  // when a window that is no popup is shown over it
  WindowPriority windowQueuePriority = WindowPriority::ForceForeground;  // or wait until the current one closes
  bool isPopup = false;                // drawn over a darkened background, with the window below still to be seen
  bool isBgClose = false;              // a tap on that background closes it
  bool canNotKeyBack = false;          // the back key asks whether to quit instead of closing it
  bool backgroundTransparent = false;  // the background isn't darkened
  bool SuppressPrefabProperties = false;

  bool IsBgClose() const { return isPopup && isBgClose; }
};
RECORD(WindowProperties, hideOnForegroundLost, windowQueuePriority, isPopup, isBgClose, canNotKeyBack,
       backgroundTransparent)

class PanelProperties : public IScreenProperties {
 public:
  PanelPriority priority = PanelPriority::None;
};
RECORD(PanelProperties, priority)

}  // namespace Corvel::UIFramework

namespace Drevan {
using Corvel::UIFramework::PanelPriority;
using Corvel::UIFramework::PanelProperties;
using Corvel::UIFramework::WindowPriority;
using Corvel::UIFramework::WindowProperties;
}  // namespace Drevan
