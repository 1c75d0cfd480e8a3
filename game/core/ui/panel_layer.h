#pragma once

#include "game/core/ui/ui_layer.h"

namespace Corvel::UIFramework {

// Holds all panels, each in the layer of its priority. Remembers only the one that was shown last.
class PanelUILayer : public AUILayer<IPanelController> {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> priorityLayers;  // one for each priority, in that order

  IPanelController* CurrentPanel() const { return currentPanel.Get(); }

  void ReparentScreen(IPanelController& panel) override;
  void ShowScreen(IPanelController& panel, Properties properties) override;
  void HideScreen(IPanelController& panel, bool animated) override;

 private:
  Engine::Ref<IPanelController> currentPanel;
};
COMPONENT(PanelUILayer, priorityLayers)

}  // namespace Corvel::UIFramework
