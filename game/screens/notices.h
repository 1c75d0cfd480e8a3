#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"

// What the shared popups are opened with. They hold no rules of their own: the opener brings texts and callbacks, and a
// popup has closed before it calls one.
namespace Drevan {

// popup_info, popup_info_big, popup_notice_text
struct PopupInfoWindowProperties {
  std::string title, content;
};

// popup_notice_unlock_system: tells of a feature and leads there.
struct UnlockSystemWindowProperties {
  using Act = std::function<void()>;

  std::string title, content1, content2;
  Engine::Picture icon;
  bool isUnlockMode = false;  // with confetti
  std::string lbButtonYes;
  Act okOnClick, noOnClick;
  bool canNotClose = false;
};

struct PopupForceUpdateWindowProperties {
  std::function<void()> okOnClick;
};

struct PopupNewHeroPropety {
  int heroId = 0;
};

// popup_notice_introduce_daderu
struct PopupIntroduceDaderuProperties {
  using Act = std::function<void()>;

  std::string title, content1, lbButtonGoToGloryRoad, lbButtonUnlockNow;
  Act goToOnClick, unlockNowOnClick;
};

}  // namespace Drevan
