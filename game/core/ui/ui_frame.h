#pragma once

#include "engine/widgets/camera.h"
#include "game/core/services/singleton.h"
#include "game/core/ui/panel_layer.h"
#include "game/core/ui/screen_ids.h"
#include "game/core/ui/window_layer.h"

namespace Engine {
class Canvas;
}

namespace Corvel::UIFramework {

// Opens and closes every screen, by its id. A screen is made from its layout when it is first opened, and kept.
class UIFrame : public Drevan::Singleton<UIFrame> {
 public:
  static constexpr bool isBuiltElsewhere = true;

  // Whether the screen has a layout and a controller. Without one it is absent: buttons that only lead there are
  // hidden, and what would open it by itself passes it by.
  static bool HasScreen(const std::string& screenId);

  void OpenWindow(const std::string& screenId) { Open(screenId, nullptr); }
  template <class T>
  void OpenWindow(const std::string& screenId, T properties) {
    Open(screenId, std::make_shared<T>(std::move(properties)));
  }
  template <class T>
  void OpenWindow(const std::string& screenId, std::shared_ptr<T> properties) {
    Open(screenId, std::move(properties));
  }
  void CloseWindow(const std::string& screenId, bool animated = true);
  void CloseWindowImmediately(const std::string& screenId) { CloseWindow(screenId, false); }
  void CloseCurrentWindow();
  void ClickBgWindow();  // the darkened background was tapped
  void CloseAllWindows(bool animate) { _windowLayer->HideAll(animate); }
  void CloseAllPopup(bool animate) { _windowLayer->HideAllPopup(animate); }

  void ShowPanel(const std::string& screenId) { Show(screenId, nullptr); }
  template <class T>
  void ShowPanel(const std::string& screenId, T properties) {
    Show(screenId, std::make_shared<T>(std::move(properties)));
  }
  void HidePanel(const std::string& screenId, bool animated);
  void CloseCurrentPanel(bool animated);
  void HideAllPanels(bool animate) { _panelLayer->HideAll(animate); }

  void ShowScreen(const std::string& screenId);  // a registered one, whatever it is
  void HideAll(bool animate);

  void RegisterScreen(const std::string& screenId, IUIScreenController& controller);
  bool IsScreenRegistered(const std::string& screenId) const;
  bool IsWindowOpen(const std::string& screenId) const { return _windowLayer->IsVisible(screenId); }
  bool IsPanelOpen(const std::string& screenId) const { return _panelLayer->IsVisible(screenId); }
  IWindowController* FindWindow(const std::string& screenId) const { return _windowLayer->Find(screenId); }
  IWindowController* CurrentWindow() const { return _windowLayer->CurrentWindow(); }
  std::string GetCurrentScreenId() const;  // of the current window; empty without one
  bool IsHome() const;

  // What the screens are drawn by: the scene's main camera, so that a widget may stand on the map, or one of their own.
  void SwitchCamera(bool isWorldCamera);
  void SwitchCameraCutScene();
  Engine::Canvas& MainCanvas() const;
  Engine::Camera* UICamera() const { return _uiCamera.Get(); }
  void SetEventSystem(bool isEnable);  // off: no widget hears of a touch

  // The back key works while all of these allow it.
  void EnableCanKeyBack(bool can) { _canKeyBack = can; }
  void ForceCanKeyBack(bool can) { _forceCanKeyBack = can; }
  bool IsLoading = false;  // a scene is being loaded

  Engine::Ref<PanelUILayer> _panelLayer;
  Engine::Ref<WindowUILayer> _windowLayer;
  Engine::Ref<WindowParaLayer> priorityParaLayer;

  void OnCreate() override;
  void OnUpdate() override;
  void OnQuit() override;

 private:
  using Properties = std::shared_ptr<IScreenProperties>;
  void Open(const std::string& screenId, Properties properties);
  void Show(const std::string& screenId, Properties properties);
  void RegisterFromLayout(const std::string& screenId);
  void OnBackKey();

  Engine::Ref<Engine::Camera> _uiCamera;
  bool _canKeyBack = true, _forceCanKeyBack = true;
};
COMPONENT(UIFrame, _panelLayer, _windowLayer, priorityParaLayer)

}  // namespace Corvel::UIFramework

namespace Drevan {
using Corvel::UIFramework::UIFrame;
}
