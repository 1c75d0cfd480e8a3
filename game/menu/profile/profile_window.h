#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// The player's name for labels, which read markup: his is shown as he typed it.
std::string ShownPlayerName();

// Who the player is, his cloud save, and the ways to all that is about the game itself.
class GameProfileWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> txtDateCreate, txtName, txtId, txtVersion, txtCountry, txtLink, txtDateSave;
  Engine::Ref<Engine::Button> btnEditName, btnChangeAvatar, btnCopyId, btnLanggue, btnMoreGame, btnSupport,
      btnCommunity, btnGiftcode, btnPatchNote, btnSetting;
  Engine::Ref<Engine::Image> avatarIcon;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void ShowPlayer();
};
COMPONENT(GameProfileWindowController, txtDateCreate, txtName, txtId, txtVersion, txtCountry, txtLink, txtDateSave,
          btnEditName, btnChangeAvatar, btnCopyId, btnLanggue, btnMoreGame, btnSupport, btnCommunity, btnGiftcode,
          btnPatchNote, btnSetting, avatarIcon)

SCREEN(popup_profile)

}  // namespace Drevan
