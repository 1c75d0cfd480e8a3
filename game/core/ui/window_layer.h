#pragma once

#include <deque>
#include <set>

#include "engine/widgets/controls.h"
#include "engine/widgets/pointer_target.h"
#include "game/core/ui/ui_layer.h"

namespace Corvel::UIFramework {

// Lies behind the front popup, over all else. Keeps touches from what it covers; a tap on it may close the popup.
class DarkenBackground : public Engine::Component, public Engine::PointerTarget {
 public:
  void OnPointerClick(Engine::Vec2 at) override;
};
COMPONENT(DarkenBackground)

// Where all popups are, in front of the other windows.
class WindowParaLayer : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> darkenBgObject;

  void DarkenBG();  // in front of all; the next popup is then shown before it
  void CheckTransparent(bool isTransparent);
  void RefreshDarken();  // right behind the front popup, if there is one
};
COMPONENT(WindowParaLayer, darkenBgObject)

// Holds all windows. The history says what is open: its last entry is the current window, and closing that brings back
// the one before. The last window that is no popup never closes, so there is always something to see. Touches are
// blocked while a window comes or goes.
class WindowUILayer : public AUILayer<IWindowController> {
 public:
  Engine::Ref<WindowParaLayer> priorityParaLayer;  // a neighbour, so that no window ever covers it

  Engine::Signal<> RequestScreenBlock, RequestScreenUnblock;

  IWindowController* CurrentWindow() const;
  IWindowController* CurrentScreen() const;  // the last one that is no popup

  void ReparentScreen(IWindowController& window) override;
  // A window of low priority waits until the current one closes.
  void ShowScreen(IWindowController& window, Properties properties) override;
  void HideScreen(IWindowController& window, bool animated) override;
  void HideAll(bool animate) override;
  void HideAllPopup(bool animate);

 protected:
  void ProcessScreenRegister(IWindowController& window) override;
  void ProcessScreenUnregister(IWindowController& window) override;

 private:
  struct WindowHistoryEntry {
    IWindowController* screen;
    Properties properties;
  };

  bool ShouldEnqueue(const IWindowController& window) const;
  void DoShow(WindowHistoryEntry entry);
  void Reveal(const WindowHistoryEntry& entry);
  void Settle();
  std::size_t Ground() const;
  void Close(IWindowController& window, bool animated);
  void AddTransition(IWindowController& window);
  void RemoveTransition(IWindowController& window);

  std::deque<WindowHistoryEntry> windowQueue;
  std::vector<WindowHistoryEntry> windowHistory;
  std::set<IWindowController*> screensTransitioning;
  std::uint32_t shows = 0, settles = 0;
};
COMPONENT(WindowUILayer)

}  // namespace Corvel::UIFramework
