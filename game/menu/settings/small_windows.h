#pragma once

#include <functional>

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"
#include "game/profile/events/community.h"

namespace Drevan {

class SelectLanguageController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Widget> container;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(SelectLanguageController, container)

// Where players meet. The first visit of each place brings a gift.
class CommunityWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> subtitle;
  Engine::Ref<Engine::Button> facebookBtn, discordBtn, groupBtn;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  static void Visit(CommunityChannel channel);
};
COMPONENT(CommunityWindowController, subtitle, facebookBtn, discordBtn, groupBtn)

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
  Engine::Ref<Engine::Label> txtVersion;

 protected:
  void OnPropertiesSet() override;
};
COMPONENT(GamePatchNoteWindowController, txtVersion)

struct PopuploginWindowProperties {
  bool isGoogleLogin = false;
  std::function<void()> loginClick;  // closes the window once it is done
};
SCREEN(popup_login, PopuploginWindowProperties)

class PopupLogin : public AWindowController<PopuploginWindowProperties> {
 public:
  Engine::Ref<Engine::Button> btnLogin;
  Engine::Ref<Engine::SceneObject> iconGoogleLogin;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;
};
COMPONENT(PopupLogin, btnLogin, iconGoogleLogin)

SCREEN(patch_note)
SCREEN(popup_pick_language)
SCREEN(comunity_popup)

}  // namespace Drevan
