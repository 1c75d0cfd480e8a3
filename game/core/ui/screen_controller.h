#pragma once

#include <memory>
#include <string>

#include "engine/base/signal.h"
#include "engine/object/fields.h"
#include "engine/widgets/widget.h"
#include "game/core/ui/screen.h"

namespace Engine {
class Json;
}

namespace Corvel::UIFramework {

// A screen: the component on the root of its layout. It is made when it is first opened, and then only switched on and
// off. Its transitions run on real time; each showing and each closing is reported once.
class IUIScreenController : public Engine::Component {
 public:
  std::string ScreenId;
  std::string animIn, animOut;  // transitions of the theme; none: at once

  // From the end of its way in to the end of its way out.
  bool IsVisible() const { return state == State::Visible || state == State::Hiding; }
  bool IsOpen() const { return state == State::Showing || state == State::Visible; }  // or on its way in
  bool IsHidden() const { return state == State::Hidden; }

  // None keeps the last ones. Those of a wrong class are refused.
  void Show(std::shared_ptr<IScreenProperties> props);
  bool Accepts(const IScreenProperties* props) const;
  void Hide(bool animate);
  void HideImmediately() { Hide(false); }
  void FinishHiding();  // if it is on its way out
  virtual void SetLocalization() {}
  // What the layout says of the screen as a whole.
  virtual void ReadLayout(const Engine::Json& layout);

  using Callback = Engine::Signal<IUIScreenController&>;
  Callback InTransitionFinished, OutTransitionFinished, CloseRequest, ScreenDestroyed;

  void OnCreate() override { AddListeners(); }
  void OnDestroy() override;

 protected:
  virtual void AddListeners() {}
  virtual void RemoveListeners() {}
  virtual void OnPropertiesSet() {}  // fill the widgets here; the screen isn't switched on yet
  virtual void WhileHiding() {}      // it begins to go
  virtual void HierarchyFixOnShow() {}
  virtual bool IsOwnClass(const IScreenProperties& props) const = 0;
  virtual void SetProperties(std::shared_ptr<IScreenProperties> props) = 0;

 private:
  enum class State : std::uint8_t { Hidden, Showing, Visible, Hiding };
  std::uint32_t Enter(State next) { return state = next, ++turn; }
  void Animate(const std::string& transition, bool opens, void (IUIScreenController::*finish)());
  void Shown();
  void Gone();

  State state = State::Hidden;
  std::uint32_t turn = 0;  // so that a transition that was overtaken reports nothing
};

class IWindowController : public IUIScreenController {
 public:
  bool HideOnForegroundLost() const { return window.hideOnForegroundLost; }
  bool IsPopup() const { return window.isPopup; }
  bool IsBgClose() const { return window.IsBgClose(); }
  bool CanNotKeyBack() const { return window.canNotKeyBack; }
  WindowPriority GetWindowPriority() const { return window.windowQueuePriority; }
  bool BackgroundTransparent() const { return window.backgroundTransparent; }

  void UIClose() { CloseRequest(*this); }
  void ReadLayout(const Engine::Json& layout) override;

 protected:
  void HierarchyFixOnShow() override { Object().MoveToLast(); }

  WindowProperties window;
};

// Shown beside the windows: without a history, and without keeping anybody waiting.
class IPanelController : public IUIScreenController {
 public:
  PanelPriority Priority() const { return panel.priority; }
  void ReadLayout(const Engine::Json& layout) override;

 protected:
  PanelProperties panel;
};

// Keeps what a screen was last opened with.
template <class TBase, class TProps>
class OpenedWith : public TBase {
 protected:
  TProps& Properties() const { return properties->value; }
  bool IsOwnClass(const IScreenProperties& props) const override {
    return dynamic_cast<const PropertiesOf<TProps>*>(&props);
  }
  void SetProperties(std::shared_ptr<IScreenProperties> props) override {
    properties = std::static_pointer_cast<PropertiesOf<TProps>>(std::move(props));
  }

 private:
  std::shared_ptr<PropertiesOf<TProps>> properties = std::make_shared<PropertiesOf<TProps>>();
};

// What a window derives from, with the record that it is opened with. game/menu/README.md tells how one is written.
template <class TProps = NoProperties>
class AWindowController : public OpenedWith<IWindowController, TProps> {};

template <class TProps = NoProperties>
class APanelController : public OpenedWith<IPanelController, TProps> {};

}  // namespace Corvel::UIFramework

namespace Drevan {
using Corvel::UIFramework::APanelController;
using Corvel::UIFramework::AWindowController;
using Corvel::UIFramework::IUIScreenController;
}  // namespace Drevan
