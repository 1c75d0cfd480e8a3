#include "game/menu/home/side_panels.h"

#include "engine/widgets/input.h"
#include "game/core/base/text_format.h"
#include "game/core/time/time_manager.h"
#include "game/localization_catalogue/popup.h"
#include "game/menu/home/offer_buttons.h"
#include "game/profile/regen_stamina_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

void MoreStarController::OnUpdate() {
  if (Input::IsDown() && !bgr->OnScreen().Contains(Input::Pointer())) Object().SetActive(false);
}

void OffersColumn::OnUpdate() {
  const auto lowerEdge = [](const Widget& widget) { return widget.OnScreen().y + widget.OnScreen().h; };
  float last = 0;
  for (const auto& entry : offers->Object().Children())
    if (auto* widget = entry->IsActive() ? entry->Get<Widget>() : nullptr) last = std::max(last, lowerEdge(*widget));
  constexpr float hardlyMore = 10;  // pixels
  more->Object().SetActive(last > lowerEdge(*offers) + hardlyMore);

  // An offer whose icon would be cut in half waits below the edge.
  const auto place = [&](const auto& offer) {
    const Rect icon = offer.btn->OnScreen();
    offer.template Get<Widget>()->SetAlpha(icon.y + icon.h * 2 / 3 > lowerEdge(*offers) ? 0 : 1);
  };
  for (const auto* offer : offers->Object().GetAllInChildren<SalebundleButtonUi>()) place(*offer);
  for (const auto* offer : offers->Object().GetAllInChildren<OfferPackageButtonUi>()) place(*offer);
}

void StaminaClock::OnUpdate() {
  const std::int64_t next = UserData::Instance().regenStamina->nextTimeRegenSeconds;
  const std::int64_t left = next > 0 ? std::max<std::int64_t>(next - TimeManager::NowInSeconds(), 0) : 0;
  if (std::exchange(shown, left) == left) return;
  Get<Label>()->SetText(left > 0 ? Format("{0} {1}:{2:00}", L::popup::stamina_next(), left / 60, left % 60) : "");
}

}  // namespace Drevan
