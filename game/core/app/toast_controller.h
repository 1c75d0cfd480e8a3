#pragma once

#include "game/core/ui/common_properties.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Shows each text of the event ShortNoti for a second. The newest one wins.
class ToastController : public Engine::Tracked {
 public:
  ToastController();
  const std::string& CurrentContent() const { return currentContent; }

 private:
  void OnShowShortNoti();
  std::string currentContent;
};

class ToastShortNotiPanelController : public APanelController<ToastShortNotiPanelProperties> {
 public:
  static constexpr float DelayHide = 1;
  Engine::Ref<Engine::Label> txtContent;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override { txtContent->SetText(Properties().content); }
};
COMPONENT(ToastShortNotiPanelController, txtContent)

}  // namespace Drevan
