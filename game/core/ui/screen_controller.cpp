#include "game/core/ui/screen_controller.h"

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/record/record_json.h"

namespace Corvel::UIFramework {

void IUIScreenController::ReadLayout(const Engine::Json& layout) {
  animIn = layout["open"].Text();
  animOut = layout["close"].Text();
}

bool IUIScreenController::Accepts(const IScreenProperties* props) const {
  if (!props || IsOwnClass(*props)) return true;
  Engine::Log::Error(std::string("Properties passed have wrong type! (") + typeid(*props).name() + " for " + ScreenId +
                     ")");
  return false;
}

void IUIScreenController::Show(std::shared_ptr<IScreenProperties> props) {
  FinishHiding();
  if (state == State::Visible && Object().IsSwitchedOn()) return HierarchyFixOnShow();
  if (!Accepts(props.get())) return;
  const bool isOnItsWay = state == State::Showing && Object().IsSwitchedOn(), hasNews = props || !isOnItsWay;
  if (props) SetProperties(std::move(props));
  HierarchyFixOnShow();

  const std::uint32_t mine = Enter(State::Showing);
  if (hasNews) Engine::Guarded(this, [this] { OnPropertiesSet(); });
  if (turn != mine) return;  // that closed it, or showed it again
  if (isOnItsWay) return Shown();
  Object().SetActive(true);
  if (turn == mine) Animate(animIn, true, &IUIScreenController::Shown);
}

void IUIScreenController::Hide(bool animate) {
  if (state == State::Hidden) return;
  if (state == State::Hiding) {
    if (!animate) FinishHiding();
    return;
  }
  Enter(State::Hiding);
  Animate(animate ? animOut : std::string(), false, &IUIScreenController::Gone);
  Engine::Guarded(this, [this] { WhileHiding(); });
}

void IUIScreenController::FinishHiding() {
  if (state == State::Hiding) Gone();
}

void IUIScreenController::Animate(const std::string& transition, bool opens, void (IUIScreenController::*finish)()) {
  auto report = [this, finish, mine = turn] {
    if (turn == mine) (this->*finish)();
  };
  auto* widget = Get<Engine::Widget>();
  widget ? widget->Play(transition, opens, report) : report();
}

void IUIScreenController::Shown() {
  Enter(State::Visible);
  InTransitionFinished(*this);
}

void IUIScreenController::Gone() {
  Enter(State::Hidden);
  Object().SetActive(false);
  OutTransitionFinished(*this);
}

void IUIScreenController::OnDestroy() {
  Enter(State::Hidden);
  ScreenDestroyed(*this);
  for (Callback* callback : {&InTransitionFinished, &OutTransitionFinished, &CloseRequest, &ScreenDestroyed})
    callback->Clear();
  RemoveListeners();
}

void IWindowController::ReadLayout(const Engine::Json& layout) {
  IUIScreenController::ReadLayout(layout);
  if (layout["window"]) Engine::ReadJson(window, layout["window"]);
}

void IPanelController::ReadLayout(const Engine::Json& layout) {
  IUIScreenController::ReadLayout(layout);
  if (layout["window"]) Engine::ReadJson(panel, layout["window"]);
}

}  // namespace Corvel::UIFramework
