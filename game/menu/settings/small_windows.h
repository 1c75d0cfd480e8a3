#pragma once

#include <functional>

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/profile/events/other_events.h"

namespace Drevan {

struct SelectLanguageWindowProperties : WindowProperties {
  std::string title;
};

class SelectLanguageController : public AWindowController<SelectLanguageWindowProperties> {
 public:
  Engine::Ref<Engine::Widget> container;
  Engine::Ref<Engine::Label> txtTitle;
  Engine::Ref<Engine::Button> btnClose;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(SelectLanguageController, container, txtTitle, btnClose)

// Where players meet. The first visit of each place brings a gift.
class CommunityWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> title, subtitle, fbText, discordTxt, groupTxt;
  Engine::Ref<Engine::Button> closeBtn, facebookBtn, discordBtn, groupBtn;

  void SetLocalization() override;
  void OnCreate() override;

 protected:
  void OnPropertiesSet() override { SetLocalization(); }

 private:
  static void Visit(CommunityChannel channel);
};
COMPONENT(CommunityWindowController, title, subtitle, fbText, discordTxt, groupTxt, closeBtn, facebookBtn, discordBtn,
          groupBtn)

// Shows that such a gift is still to be had.
class CommunityGetRewardPrompt : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  CommunityChannel channel = CommunityChannel::Facebook;

  bool Status() const { return icon->IsEnabled(); }
  void Notice();

  void OnCreate() override;
  void OnEnable() override { Notice(); }
};
COMPONENT(CommunityGetRewardPrompt, icon, channel)

class GamePatchNoteWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Button> btnClose;
  Engine::Ref<Engine::Label> txtTitle, txtVersion, txtContent;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(GamePatchNoteWindowController, btnClose, txtTitle, txtVersion, txtContent)

struct PopuploginWindowProperties : WindowProperties {
  explicit PopuploginWindowProperties(bool isGoogleLogin = false, std::function<void()> onClick = {})
      : loginClick(std::move(onClick)), isGoogleLogin(isGoogleLogin) {}
  std::function<void()> loginClick;  // closes the window once it is done
  bool isGoogleLogin;
};

class PopupLogin : public AWindowController<PopuploginWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent;
  Engine::Ref<Engine::Button> btnClose, btnLogin;
  Engine::Ref<Engine::SceneObject> iconGoogleLogin;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(PopupLogin, txtTile, txtContent, btnClose, btnLogin, iconGoogleLogin)

}  // namespace Drevan
