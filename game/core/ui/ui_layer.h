#pragma once

#include <map>

#include "engine/base/log.h"
#include "game/core/ui/screen_controller.h"

namespace Corvel::UIFramework {

// Keeps the screens of one kind by their id.
template <class T>
class AUILayer : public Engine::Component {
 public:
  using Properties = std::shared_ptr<IScreenProperties>;

  void RegisterScreen(std::string_view screenId, T& controller) {
    if (IsScreenRegistered(screenId))
      return Complain("Screen controller already registered for id: " + std::string(screenId));
    controller.ScreenId = screenId;
    registeredScreens.emplace(screenId, &controller);
    ProcessScreenRegister(controller);
    controller.ScreenDestroyed.Add(
        this, [this](IUIScreenController& screen) { UnregisterScreen(screen.ScreenId, static_cast<T&>(screen)); });
  }
  void UnregisterScreen(std::string_view screenId, T& controller) {
    if (!IsScreenRegistered(screenId))
      return Complain("Screen controller not registered for id: " + std::string(screenId));
    registeredScreens.erase(registeredScreens.find(screenId));
    ProcessScreenUnregister(controller);
  }
  bool IsScreenRegistered(std::string_view screenId) const { return registeredScreens.contains(screenId); }
  T* Find(std::string_view screenId) const {
    auto found = registeredScreens.find(screenId);
    return found == registeredScreens.end() ? nullptr : found->second;
  }
  bool IsVisible(std::string_view screenId) const {
    T* screen = Find(screenId);
    return screen && screen->IsVisible();
  }

  void ShowScreenById(std::string_view screenId, Properties properties) {
    if (T* screen = Find(screenId)) return ShowScreen(*screen, std::move(properties));
    Complain("Screen ID " + std::string(screenId) + " not registered to this layer!");
  }
  void HideScreenById(std::string_view screenId, bool animated) {
    if (T* screen = Find(screenId)) return HideScreen(*screen, animated);
    Complain("Could not hide Screen ID " + std::string(screenId) + " as it is not registered to this layer!");
  }

  virtual void ReparentScreen(T& controller) = 0;
  virtual void ShowScreen(T& screen, Properties properties) = 0;
  virtual void HideScreen(T& screen, bool animated) = 0;
  virtual void HideAll(bool animate) {
    for (auto screen : AllScreens())
      if (screen) screen->Hide(animate);
  }

 protected:
  virtual void ProcessScreenRegister(T&) {}
  virtual void ProcessScreenUnregister(T&) {}
  // Hiding one may add or destroy others.
  std::vector<Engine::Ref<T>> AllScreens() const {
    std::vector<Engine::Ref<T>> all;
    for (const auto& [id, screen] : registeredScreens) all.push_back(screen);
    return all;
  }

 private:
  static void Complain(const std::string& what) { Engine::Log::Error("[AUILayerController] " + what); }

  std::map<std::string, T*, std::less<>> registeredScreens;
};

}  // namespace Corvel::UIFramework
