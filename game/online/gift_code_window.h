#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/text_field.h"
#include "game/core/ports/player_state.h"
#include "game/core/ui/screen_controller.h"
#include "game/online/server_client.h"

namespace Drevan {

// A claim whose answer nobody heard may have counted. The next one for the same code repeats it as it was: by that the
// server knows it again; so it does when `done` throws, since nothing was given then. False: the disk takes nothing, so
// nobody was asked; the gift would be lost.
bool ClaimGift(const ServerClient& client, const std::string& giftCode,
               std::function<void(int code, const std::string& data)> done);

// Another state of the player goes on: gifts that this one asked for come to that one.
void JoinGiftClaims(GiftClaims& claims, const GiftClaims& others);

// A code from a letter brings gifts.
class GiftCodeWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::TextField> inputGiftCode;
  Engine::Ref<Engine::Button> btnConfirm;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Confirm();
  void OnClaimed(int logicCode, const std::string& data);
  void Take(const std::string& data);

  ServerClient server;
  bool isAsking = false;
};
COMPONENT(GiftCodeWindowController, inputGiftCode, btnConfirm)

}  // namespace Drevan
