#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// The cloud's game takes the place of this one, and the player hears how it went.
void RestoreFromCloud();

// The cloud save on the profile: connect once, then save and load.
class SaveLoadUIController : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> loginBtn, loginDisableBtn, saveBtn, loadBtn;
  Engine::Ref<Engine::Image> loginNoticeIcon, saveNoticeIcon;

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override { Init(); }
  void OnDisable() override;

  void Init();
  void EmitSaveEvent();
  void CloudSaveClick(std::function<void()> goOn = {});
  void SaveClick();
  void LoadClick();

 private:
  void OnLoginSuccess();
  void OnSaveSuccess();

  bool loginInProgress = false;
};
COMPONENT(SaveLoadUIController, loginBtn, loginDisableBtn, saveBtn, loadBtn, loginNoticeIcon, saveNoticeIcon)

// Marks the way to the cloud save while none was made today, for whoever has something to lose.
class SaveLoadNotice : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;
  bool Status = false;

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Look();
};
COMPONENT(SaveLoadNotice, icon)

}  // namespace Drevan
