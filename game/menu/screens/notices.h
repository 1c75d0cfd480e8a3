#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"
#include "game/core/ui/properties.h"

// What the shared popups are opened with. They hold no rules of their own: the opener brings texts and callbacks, and a
// popup has closed before it calls one.
namespace Drevan {

// popup_info, popup_info_big, popup_notice_text
struct PopupInfoWindowProperties : WindowProperties {
  explicit PopupInfoWindowProperties(std::string title = {}, std::string content = {})
      : title(std::move(title)), content(std::move(content)) {}
  std::string title, content;
};

// popup_notice_unlock_system
struct UnlockSystemWindowProperties : WindowProperties {
  using Act = std::function<void()>;

  UnlockSystemWindowProperties() = default;
  UnlockSystemWindowProperties(std::string title, std::string content1, std::string content2, Engine::Picture icon,
                               bool isUnlockMode, std::string lbOk, Act okCallback = {}, Act noOnClick = {},
                               bool canNotClose = false)
      : title(std::move(title)),
        content1(std::move(content1)),
        content2(std::move(content2)),
        icon(icon),
        lbButtonYes(std::move(lbOk)),
        isUnlockMode(isUnlockMode),
        okOnClick(std::move(okCallback)),
        noOnClick(std::move(noOnClick)),
        canNotClose(canNotClose) {}

  std::string title, content1, content2;
  Engine::Picture icon;
  std::string lbButtonYes;
  bool isUnlockMode = false;  // with confetti
  Act okOnClick, noOnClick;
  bool canNotClose = false;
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
