#pragma once

#include <functional>
#include <string>

#include "game/core/ui/properties.h"

// What the core opens screens of the rooms above with.
namespace Drevan {

struct QuitGameWindowProperty : WindowProperties {
  explicit QuitGameWindowProperty(bool isTutorial = false) : showTutorial(isTutorial) {}
  bool showTutorial;  // the small form, so that the lesson stays in sight
};

struct PopupNoticeWindowProperties : WindowProperties {
  enum PopupType { NoOption, OneOption, TwoOption, TwoOption_OkPriority, TwoOption_CancelPriority };
  using Act = std::function<void()>;

  PopupNoticeWindowProperties() = default;
  PopupNoticeWindowProperties(std::string title, std::string content, PopupType popupType, std::string lbOk = {},
                              Act okCallback = {}, std::string lbNo = {}, Act noCallback = {}, bool hasSound = true,
                              Act closeCallback = {})
      : title(std::move(title)),
        content(std::move(content)),
        lbButtonYes(std::move(lbOk)),
        lbButtonNo(std::move(lbNo)),
        okOnClick(std::move(okCallback)),
        noOnClick(std::move(noCallback)),
        closeOnClick(std::move(closeCallback)),
        hasSound(hasSound),
        popupType(popupType) {}

  std::string title, content, lbButtonYes, lbButtonNo;
  Act okOnClick, noOnClick, closeOnClick;  // each runs after the popup has closed, so it may open the next one
  bool hasSound = true;
  PopupType popupType = NoOption;
};

enum class ShopTabId { None = -1, Gem, Crystal, DefensivePoint, Tournament, Subscription };
ENUM(ShopTabId, None, Gem, Crystal, DefensivePoint, Tournament, Subscription)

struct ShopWindowProperties : WindowProperties {
  explicit ShopWindowProperties(ShopTabId shopTabId = ShopTabId::None) : shopTabId(shopTabId) {}
  ShopTabId shopTabId;
};

struct ToastShortNotiPanelProperties : PanelProperties {
  explicit ToastShortNotiPanelProperties(std::string content = {}) : content(std::move(content)) {}
  std::string content;
};

}  // namespace Drevan
