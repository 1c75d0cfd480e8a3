#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/scroll_view.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/screen_controller.h"
#include "game/screens/notices.h"

// Popups that tell of something, with one way on at the most.
namespace Drevan {

// Rules and explanations, short (popup_info) or long (popup_info_big).
class PopupInfoWindowController : public AWindowController<PopupInfoWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent;
  Engine::Ref<Engine::ScrollView> scrollRect;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(PopupInfoWindowController, txtTile, txtContent, scrollRect)

class PopupNoticeTextWindowController : public AWindowController<PopupInfoWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(PopupNoticeTextWindowController, txtTile, txtContent)

// Something new can be done, and here is the way there.
class PopupUnlockSystemController : public AWindowController<UnlockSystemWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, goToText, txtContent, txtContent2;
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Button> btnClose, btnYes;

  Engine::Button* ButtonGoto() const { return btnYes.Get(); }

  void OnCreate() override;
  void OnDisable() override;

 protected:
  void OnPropertiesSet() override;
  virtual void NoOnClick() { CloseAnd(Properties().noOnClick); }
  virtual void OkOnClick() { CloseAnd(Properties().okOnClick); }

 private:
  void CloseAnd(UnlockSystemWindowProperties::Act act);
  void Celebrate();
};
COMPONENT(PopupUnlockSystemController, txtTile, goToText, txtContent, txtContent2, icon, btnClose, btnYes)

// This version can't go on. Nothing closes it.
class PopupForceUpdateWindow : public AWindowController<PopupForceUpdateWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile;
  Engine::Ref<Engine::Button> btnYes;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
  virtual void OkOnClick();
};
COMPONENT(PopupForceUpdateWindow, txtTile, btnYes)

class QuitGameWindowController : public AWindowController<QuitGameWindowProperty> {
 public:
  Engine::Ref<Engine::Button> btnYes1, btnYes2;
  Engine::Ref<Engine::SceneObject> contentNormal, contentTutorial;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(QuitGameWindowController, btnYes1, btnYes2, contentNormal, contentTutorial)

class PopupNewHeroWindowController : public AWindowController<PopupNewHeroPropety> {
 public:
  Engine::Ref<Engine::Label> txtNotice;
  Engine::Ref<Engine::Image> iconHero;

  void SetLocalization() override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(PopupNewHeroWindowController, txtNotice, iconHero)

// Hero 1003 introduces himself: to be won on the road, or had at once.
class PopupIntroduceDaderuController : public AWindowController<PopupIntroduceDaderuProperties> {
 public:
  Engine::Ref<Engine::Label> _txtTile, _goToText, _unlockNowText, _unlockNowDisableText, _txtContent;
  Engine::Ref<Engine::Button> _btnClose, _btnGoTo, _btnUnlockNow, _btnUnlockNowDisable;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
  virtual void UnlockNowClick() { CloseAnd(Properties().unlockNowOnClick); }
  virtual void NoOnClick() { CloseAnd({}); }
  virtual void OkOnClick() { CloseAnd(Properties().goToOnClick); }

 private:
  void CloseAnd(PopupIntroduceDaderuProperties::Act act);
};
COMPONENT(PopupIntroduceDaderuController, _txtTile, _goToText, _unlockNowText, _unlockNowDisableText, _txtContent,
          _btnClose, _btnGoTo, _btnUnlockNow, _btnUnlockNowDisable)

}  // namespace Drevan
