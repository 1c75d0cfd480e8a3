#include "game/menu/profile/rating_window.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/base/text_format.h"
#include "game/core/game_config.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/rating.h"

namespace Drevan {

void PopupRatingWindowController::AddListeners() {
  btnYes->onClick.Add(this, [this] {
    RatingController::Answer(true);
    Engine::DeviceService& device = *Engine::Platform::Current().device;
    device.OpenLink(Format(GameConfig::LinkGoogleStore(), device.facts.appPackage));
    UIClose();
  });
  btnNo->onClick.Add(this, [this] {
    RatingController::Answer(false);
    UIClose();
  });
}

}  // namespace Drevan
