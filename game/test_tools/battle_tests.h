#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/pointer_target.h"
#include "game/core/ui/screen_controller.h"

// The testers' panel over a running battle.
namespace Drevan {

// How much of the battle shows through the panel. It is remembered.
class CheatToolAppearance final : public Engine::Component {
 public:
  static constexpr const char* SAVE_KEY = "CheatToolData";
  Engine::Ref<Engine::Slider> slider;
  Engine::Ref<Engine::Toggle> changeBackground;  // on: only the panel's back is see-through
  std::vector<Engine::Ref<Engine::Image>> backgrounds;

  void OnCreate() override;

 private:
  void Apply();
};
COMPONENT(CheatToolAppearance, slider, changeBackground, backgrounds)

namespace Cheats {

class TabButton final : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> normalText, focusText;
  void Show(bool isFocus);
};
COMPONENT(TabButton, normalText, focusText)

}  // namespace Cheats

class TabGroup final : public Engine::Component {
 public:
  std::vector<Engine::Ref<Cheats::TabButton>> tabButtons;
  Engine::Ref<Engine::Widget> tabActive;
  std::vector<Engine::Ref<Engine::SceneObject>> objectsToSwap;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void TabSelected(std::size_t index);

  std::size_t selected = 0;
};
COMPONENT(TabGroup, tabButtons, tabActive, objectsToSwap)

class MarketingCheatWindowController final : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> log;

  void Say(const std::string& text) { log->SetText(text); }
  // Ends with the battle. While one runs, another isn't begun.
  void Work(Engine::Routine work);

 protected:
  void AddListeners() override;

 private:
  Engine::RoutineHandle working;
};
COMPONENT(MarketingCheatWindowController, log)

}  // namespace Drevan
