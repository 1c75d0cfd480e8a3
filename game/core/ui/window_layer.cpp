#include "game/core/ui/window_layer.h"

#include "game/core/ui/screen_ids.h"
#include "game/core/ui/ui_frame.h"

namespace Corvel::UIFramework {

namespace ScreenIds = Drevan::ScreenIds;
using Engine::SceneObject;

// Test tools may lie over anything without being part of it.
static bool StandsApart(const IWindowController& window) {
  return window.ScreenId == ScreenIds::marketing_cheat || window.ScreenId == ScreenIds::popup_cheat;
}

void DarkenBackground::OnPointerClick(Engine::Vec2) {
  if (auto* frame = Object().GetInParents<UIFrame>()) frame->ClickBgWindow();
}

void WindowParaLayer::DarkenBG() {
  if (!darkenBgObject->IsSwitchedOn()) {
    darkenBgObject->SetActive(true);
    darkenBgObject->Get<Engine::Widget>()->Play("fade", true);
  }
  darkenBgObject->MoveToLast();
}

void WindowParaLayer::CheckTransparent(bool isTransparent) {
  darkenBgObject->Get<Engine::Blocker>()->SetShade(isTransparent ? "" : "screen_dim");
}

void WindowParaLayer::RefreshDarken() {
  const auto& children = Object().Children();
  for (std::size_t i = children.size(); i-- > 0;) {
    SceneObject* child = children[i];
    if (darkenBgObject == child || !child->IsSwitchedOn()) continue;
    darkenBgObject->SetActive(true);
    darkenBgObject->SetSiblingIndex(int(i) - (darkenBgObject->SiblingIndex() < int(i)));
    if (auto* popup = child->Get<IWindowController>()) CheckTransparent(popup->BackgroundTransparent());
    return;
  }
  darkenBgObject->SetActive(false);
}

IWindowController* WindowUILayer::CurrentWindow() const {
  return windowHistory.empty() ? nullptr : windowHistory.back().screen;
}

// The place in the history from which on everything is to be seen.
std::size_t WindowUILayer::Ground() const {
  for (std::size_t i = windowHistory.size(); i-- > 0;)
    if (!windowHistory[i].screen->IsPopup()) return i;
  return 0;
}

IWindowController* WindowUILayer::CurrentScreen() const {
  if (windowHistory.empty()) return nullptr;
  IWindowController* ground = windowHistory[Ground()].screen;
  return ground->IsPopup() ? nullptr : ground;
}

void WindowUILayer::ReparentScreen(IWindowController& window) {
  window.Object().SetParent(window.IsPopup() ? &priorityParaLayer->Object() : &Object());
}

void WindowUILayer::ProcessScreenRegister(IWindowController& window) {
  window.InTransitionFinished.Add(this, [this, &window](auto&) { RemoveTransition(window); });
  window.OutTransitionFinished.Add(this, [this, &window](auto&) {
    RemoveTransition(window);
    if (window.IsPopup()) priorityParaLayer->RefreshDarken();
  });
  window.CloseRequest.Add(this, [this, &window](auto&) { HideScreen(window, true); });
}

void WindowUILayer::ProcessScreenUnregister(IWindowController& window) {
  auto isIt = [&](const WindowHistoryEntry& entry) { return entry.screen == &window; };
  std::erase_if(windowQueue, isIt);
  std::erase_if(windowHistory, isIt);
  RemoveTransition(window);
  settles++;
  if (IsOn()) Settle();
}

bool WindowUILayer::ShouldEnqueue(const IWindowController& window) const {
  return (CurrentWindow() || !windowQueue.empty()) && window.GetWindowPriority() == WindowPriority::Enqueue;
}

void WindowUILayer::ShowScreen(IWindowController& window, Properties properties) {
  if (ShouldEnqueue(window)) {
    windowQueue.push_back({&window, std::move(properties)});
  } else {
    DoShow({&window, std::move(properties)});
  }
}

void WindowUILayer::DoShow(WindowHistoryEntry entry) {
  IWindowController& window = *entry.screen;
  window.FinishHiding();
  if (&window == CurrentWindow())
    return Engine::Log::Once(Engine::Log::Level::Warning,
                             "[WindowUILayer] The requested WindowId (" + window.ScreenId + ") is already open!");
  if (!window.Accepts(entry.properties.get())) return;
  shows++;
  if (!StandsApart(window)) windowHistory.push_back(entry);
  Reveal(entry);
  Settle();
}

void WindowUILayer::Reveal(const WindowHistoryEntry& entry) {
  IWindowController& window = *entry.screen;
  if (window.IsPopup()) {
    priorityParaLayer->DarkenBG();
    priorityParaLayer->CheckTransparent(window.BackgroundTransparent());
  }
  if (!window.IsVisible()) AddTransition(window);
  window.Show(entry.properties);
}

void WindowUILayer::HideScreen(IWindowController& window, bool animated) {
  auto own = std::find_if(windowHistory.rbegin(), windowHistory.rend(),
                          [&](const WindowHistoryEntry& entry) { return entry.screen == &window; });
  const bool wasCurrent = &window == CurrentWindow();
  if (own != windowHistory.rend()) {
    auto isFull = [](const WindowHistoryEntry& entry) { return !entry.screen->IsPopup(); };
    if (isFull(*own) && std::count_if(windowHistory.begin(), windowHistory.end(), isFull) == 1) return;
    windowHistory.erase(std::next(own).base());
  }
  // The history is in order before anybody hears of the closing, so that an answer may open the next question.
  const std::uint32_t before = shows;
  Close(window, animated);
  if (wasCurrent && shows == before && !windowQueue.empty()) {
    WindowHistoryEntry next = std::move(windowQueue.front());
    windowQueue.pop_front();
    DoShow(std::move(next));
  }
  Settle();
}

void WindowUILayer::HideAll(bool animate) {
  windowHistory.clear();
  windowQueue.clear();
  for (const auto& window : AllScreens())
    if (window) Close(*window, animate);
  priorityParaLayer->RefreshDarken();
  Settle();
}

void WindowUILayer::HideAllPopup(bool animate) {
  std::erase_if(windowHistory, [](const WindowHistoryEntry& entry) { return entry.screen->IsPopup(); });
  for (const auto& window : AllScreens())
    if (window && window->IsPopup()) Close(*window, animate);
  priorityParaLayer->RefreshDarken();
  Settle();
}

// The last full window and the popups after it are to be seen, and what lies below them isn't.
void WindowUILayer::Settle() {
  const std::uint32_t mine = ++settles;
  const std::vector<WindowHistoryEntry> history = windowHistory;
  const std::size_t ground = Ground();
  for (std::size_t i = 0; i < history.size(); i++) {
    IWindowController& window = *history[i].screen;
    if (i >= ground) {
      if (!window.IsOpen()) Reveal(history[i]);
    } else if (window.HideOnForegroundLost() &&
               std::none_of(history.begin() + std::ptrdiff_t(ground), history.end(),
                            [&](const WindowHistoryEntry& entry) { return entry.screen == &window; })) {
      Close(window, true);
    }
    if (settles != mine) return;  // somebody who heard of it changed the history, and it was settled anew
  }
  // The popups lie over each other as the history has them, in whatever order they came back.
  SceneObject* before = nullptr;
  for (std::size_t i = ground; i < history.size(); i++) {
    SceneObject& object = history[i].screen->Object();
    if (!history[i].screen->IsPopup()) continue;
    if (before && object.SiblingIndex() < before->SiblingIndex()) object.SetSiblingIndex(before->SiblingIndex());
    before = &object;
  }
  priorityParaLayer->RefreshDarken();
}

void WindowUILayer::Close(IWindowController& window, bool animated) {
  if (window.IsHidden()) return;
  AddTransition(window);
  window.Hide(animated);
}

void WindowUILayer::AddTransition(IWindowController& window) {
  screensTransitioning.insert(&window);
  RequestScreenBlock();
}

void WindowUILayer::RemoveTransition(IWindowController& window) {
  if (screensTransitioning.erase(&window) && screensTransitioning.empty()) RequestScreenUnblock();
}

}  // namespace Corvel::UIFramework
