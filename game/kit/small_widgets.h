#pragma once

#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// A countdown with a title.
class TimeCountDownUi : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> titleTimeCountdown;
  Engine::Ref<TimeRemainUi> timeRemainUi;

  void SetTitle(const std::string& title);  // empty: that it is free
  // With less than a second left it ends at once.
  void SetData(std::int64_t timeRemain, TimeRemainUi::TimeRemainFormatType formatType,
               std::function<void()> callbackEnd = nullptr);
  void StopUpdate() { timeRemainUi->StopUpdateTimeRemain(); }
};
COMPONENT(TimeCountDownUi, titleTimeCountdown, timeRemainUi)

class ProgressBar : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> rect;  // fills from the left
  Engine::Ref<Engine::Label> textPercent;

  void SetData(float percent);  // 0 to 1
};
COMPONENT(ProgressBar, rect, textPercent)

// Spells or runes.
class GachaTabController : public TabButton {
 public:
  Engine::Ref<Engine::Image> imgSymbol;
  std::string colorActive = "#ffffff", colorDeactive = "#ffffff00";

  void SetTabActiveChangeImgAndLabel(bool isActive, Engine::Colour colorActiveText,
                                     Engine::Colour colorInactiveText) override;
};
COMPONENT_OF(GachaTabController, TabButton, imgSymbol, colorActive, colorDeactive)

}  // namespace Drevan
