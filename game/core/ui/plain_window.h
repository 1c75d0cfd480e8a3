#pragma once

#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Stands in for a screen that isn't built yet: its name, and a way out.
class PlainWindow : public AWindowController<> {
 public:
  static PlainWindow& Make(const std::string& screenId, Engine::SceneObject& parent);

 protected:
  bool IsOwnClass(const Corvel::UIFramework::IScreenProperties&) const override { return true; }
  void SetProperties(std::shared_ptr<Corvel::UIFramework::IScreenProperties>) override {}
};

}  // namespace Drevan
