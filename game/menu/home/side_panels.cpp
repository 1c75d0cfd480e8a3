#include "game/menu/home/side_panels.h"

#include <cmath>

#include "engine/widgets/input.h"
#include "game/core/base/text_format.h"
#include "game/core/time/time_manager.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/regen_stamina_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

void MoreStarController::OnUpdate() {
  if (Input::IsDown() && !bgr->OnScreen().Contains(Input::Pointer())) Object().SetActive(false);
}

void OffersColumn::OnCreate() {
  more->onClick.Add(this, [this] {
    offers->ScrollTo({0, IsAtEnd() ? 0 : offers->Scrolled().y + offers->Size().y}, 0.25f);
  });
}

void OffersColumn::OnUpdate() {
  const auto entries = offers->Object().GetAllInChildren<Button>();
  const float entry = entries.empty() ? 0 : entries.front()->Size().y;
  if (entry <= 0) return;
  constexpr float edges = 28;
  const float room = Get<Widget>()->Size().y - edges, all = entry * float(entries.size());
  const bool isMore = all > room;
  more->Object().SetActive(isMore);
  offers->SetSize({0, isMore ? entry * std::floor((room - more->GetBox().size.y) / entry) : all});
  if (std::exchange(pointsUp, IsAtEnd()) != pointsUp)
    arrow->SetPicture(pointsUp ? "icons/menu/arrow_up" : "icons/menu/arrow_down");
}

void StaminaClock::OnUpdate() {
  const std::int64_t next = User().regenStamina->nextTimeRegenSeconds;
  const std::int64_t left = next > 0 ? std::max<std::int64_t>(next - TimeManager::NowInSeconds(), 0) : 0;
  if (std::exchange(shown, left) == left) return;
  Get<Label>()->SetText(left > 0 ? Format("{0} {1}:{2:00}", L::popup::stamina_next(), left / 60, left % 60) : "");
}

}  // namespace Drevan
