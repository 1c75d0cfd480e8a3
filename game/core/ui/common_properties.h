#pragma once

#include <functional>
#include <string>

#include "engine/record/record.h"

// What the core opens screens of the rooms above with.
namespace Drevan {

struct QuitGameWindowProperty {
  bool showTutorial = false;  // the small form, so that the lesson stays in sight
};

struct PopupNoticeWindowProperties {
  enum PopupType { NoOption, OneOption, TwoOption, TwoOption_OkPriority, TwoOption_CancelPriority };
  using Act = std::function<void()>;

  std::string title, content;
  PopupType popupType = NoOption;
  std::string lbButtonYes;
  Act okOnClick;  // this and the others run after the popup has closed, so they may open the next one
  std::string lbButtonNo;
  Act noOnClick;
  bool hasSound = true;
  Act closeOnClick;
};

NAMED_ENUM(ShopTabId, None = -1, Gem, Crystal, DefensivePoint, Tournament, Subscription)

struct ShopWindowProperties {
  ShopTabId shopTabId = ShopTabId::None;
};

struct ToastShortNotiPanelProperties {
  std::string content;
};

}  // namespace Drevan
