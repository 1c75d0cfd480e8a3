#include "game/battle/hud/tower_spots.h"

#include "engine/draw/graphics.h"
#include "engine/motion/sprite.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/hud/tower_ring.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/ports/battle.h"

namespace Drevan {

using namespace Engine;

SceneObject& MakeSpendSign(SceneObject& place, Vec3 at) {
  SceneObject& icon = SceneObject::Make("raise_icon", &place);
  icon.SetLocalPosition(at);
  auto& sprite = icon.Add<Sprite>();
  sprite.address = "icons/menu/arrow_up";
  sprite.size = {0.48f, 0.48f};
  sprite.tint = Graphics::Get().theme.ColourOf("gain");
  return icon;
}

void TowerSpots::Begin(SceneObject& map, SceneObject& overMap) {
  SceneObject* made = ResourceUtils::GetUnitOther("tower_option", &overMap);
  ring = made ? made->Get<TowerOption>() : nullptr;
  if (!ring) return;
  made->SetActive(false);

  spots.clear();
  for (TowerPointController* place : map.GetAllInChildren<TowerPointController>(Search::All)) {
    place->PressingTowerPoint.Add(this, [this](TowerPointController& pressed) {
      if (ring) ring->OpenAt(pressed);
    });
    place->StunComes.Add(this, [this](TowerPointController& aimedAt) {
      if (ring) ring->CloseAt(aimedAt);
    });
    spots.push_back({*place, MakeSpendSign(place->Object(), {0.6f, 0.05f, -0.05f})});
  }
  gold = -1;
}

TowerOption* TowerSpots::Ring() const { return ring.Get(); }

bool CanSpendAt(const TowerPointController& place) {
  return std::ranges::any_of(Orders::Offers(place), [](const TowerOffer& offer) {
    return offer.price > 0 && offer.action != TowerOffer::Action::Sell && offer.IsOpen();
  });
}

std::int64_t GoldLeftOver() {
  constexpr std::int64_t much = 300;
  const std::int64_t gold = GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold);
  const auto canSpend = [](const TowerPointController* spot) { return CanSpendAt(*spot); };
  return gold >= much && std::ranges::any_of(Orders::Spots(), canSpend) ? gold : 0;
}

// Whatever happens to a tower costs gold, or brings some.
void TowerSpots::OnUpdate() {
  const std::int64_t now = GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold);
  const bool mayRaise = !Port<Tutorial>::Get().LocksRaising();
  if (std::exchange(gold, now) == now && std::exchange(couldRaise, mayRaise) == mayRaise) return;
  for (const Spot& spot : spots)
    if (spot.place) spot.raiseIcon->SetActive(CanSpendAt(*spot.place));
}

}  // namespace Drevan
