#pragma once

#include <functional>
#include <string>

#include "engine/record/record.h"
#include "game/core/ui/screen.h"

// What the core opens screens of the rooms above with.
namespace Drevan {

struct QuitGameWindowProperty {
  bool showTutorial = false;  // the small form, so that the lesson stays in sight
};
SCREEN(popup_quit_game, QuitGameWindowProperty)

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
SCREEN(popup_notice, PopupNoticeWindowProperties)
SCREEN(popup_notice_form_2, PopupNoticeWindowProperties)
SCREEN(popup_notice_dont_ask_again_today, PopupNoticeWindowProperties)

struct ToastShortNotiPanelProperties {
  std::string content;
};
SCREEN(toast_short_noti_panel, ToastShortNotiPanelProperties)

}  // namespace Drevan
