#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/text_field.h"
#include "game/core/ui/screen_controller.h"
#include "game/online/wrappers.h"

namespace Drevan {

// A code from a letter brings gifts.
class GiftCodeWindowController : public AWindowController<> {
 public:
  Engine::Ref<Engine::TextField> inputGiftCode;
  Engine::Ref<Engine::Button> btnConfirm;

 protected:
  void AddListeners() override;

 private:
  void Confirm();
  void OnClaimed(int logicCode, const std::string& data);
  void Take(const std::string& data);

  std::unique_ptr<Social::GiftCode::CorvelGiftCode> giftCode;
  bool isAsking = false;
};
COMPONENT(GiftCodeWindowController, inputGiftCode, btnConfirm)

}  // namespace Drevan
