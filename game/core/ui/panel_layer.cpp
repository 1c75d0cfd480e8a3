#include "game/core/ui/panel_layer.h"

namespace Corvel::UIFramework {

void PanelUILayer::ReparentScreen(IPanelController& panel) {
  auto priority = std::size_t(panel.Priority());
  panel.Object().SetParent(priority < priorityLayers.size() ? priorityLayers[priority].Get() : &Object());
}

void PanelUILayer::ShowScreen(IPanelController& panel, Properties properties) {
  currentPanel = panel;
  panel.Show(std::move(properties));
}

void PanelUILayer::HideScreen(IPanelController& panel, bool animated) {
  currentPanel = nullptr;
  panel.Hide(animated);
}

}  // namespace Corvel::UIFramework
