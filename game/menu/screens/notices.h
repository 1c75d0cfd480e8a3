#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"
#include "game/core/ui/properties.h"
#include "game/profile/unlock_system_popup.h"

// What the shared popups are opened with. They hold no rules of their own: the opener brings texts and callbacks, and a
// popup has closed before it calls one.
namespace Drevan {

// popup_info, popup_info_big, popup_notice_text
struct PopupInfoWindowProperties : WindowProperties {
  explicit PopupInfoWindowProperties(std::string title = {}, std::string content = {})
      : title(std::move(title)), content(std::move(content)) {}
  std::string title, content;
};

struct PopupForceUpdateWindowProperties : WindowProperties {
  explicit PopupForceUpdateWindowProperties(std::function<void()> okOnClick = {}) : okOnClick(std::move(okOnClick)) {}
  std::function<void()> okOnClick;
};

struct PopupNewHeroPropety : WindowProperties {
  explicit PopupNewHeroPropety(int heroId = 0) : heroId(heroId) {}
  int heroId;
};

// popup_notice_introduce_daderu
struct PopupIntroduceDaderuProperties : WindowProperties {
  using Act = std::function<void()>;

  PopupIntroduceDaderuProperties() = default;
  PopupIntroduceDaderuProperties(std::string title, std::string content1, std::string lbGoTo, std::string lbUnlockNow,
                                 Act goToCallback = {}, Act unlockNowOnClick = {})
      : title(std::move(title)),
        content1(std::move(content1)),
        lbButtonGoToGloryRoad(std::move(lbGoTo)),
        lbButtonUnlockNow(std::move(lbUnlockNow)),
        goToOnClick(std::move(goToCallback)),
        unlockNowOnClick(std::move(unlockNowOnClick)) {}

  std::string title, content1, lbButtonGoToGloryRoad, lbButtonUnlockNow;
  Act goToOnClick, unlockNowOnClick;
};

}  // namespace Drevan
