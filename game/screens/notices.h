#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"
#include "game/core/ui/screen.h"

// What the shared popups are opened with. They hold no rules of their own: the opener brings texts and callbacks, and a
// popup has closed before it calls one.
namespace Drevan {

struct PopupInfoWindowProperties {
  std::string title, content;
};
SCREEN(popup_notice_text, PopupInfoWindowProperties)
SCREEN(popup_info, PopupInfoWindowProperties)
SCREEN(popup_info_big, PopupInfoWindowProperties)

// popup_notice_unlock_system too: tells of a feature and leads there.
struct UnlockSystemWindowProperties {
  using Act = std::function<void()>;

  std::string title, content1, content2;
  Engine::Picture icon;
  bool isUnlockMode = false;  // with confetti
  std::string lbButtonYes;
  Act okOnClick, noOnClick;
  bool canNotClose = false;
};
SCREEN(popup_new_world, UnlockSystemWindowProperties)

struct PopupForceUpdateWindowProperties {
  std::function<void()> okOnClick;
};
SCREEN(popup_force_update, PopupForceUpdateWindowProperties)

struct PopupNewHeroPropety {
  int heroId = 0;
};
SCREEN(popup_new_hero, PopupNewHeroPropety)

struct PopupIntroduceDaderuProperties {
  using Act = std::function<void()>;

  std::string title, content1, lbButtonGoToGloryRoad, lbButtonUnlockNow;
  Act goToOnClick, unlockNowOnClick;
};
SCREEN(popup_notice_introduce_daderu, PopupIntroduceDaderuProperties)

struct PopupServerMaintainWindowProperties {
  std::string title, content;
  std::int64_t timeRemain = 0;  // seconds
};
SCREEN(popup_server_maintain, PopupServerMaintainWindowProperties)

}  // namespace Drevan
