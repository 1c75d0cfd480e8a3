#include "game/battle/hud/tower_spots.h"

#include "engine/draw/graphics.h"
#include "engine/motion/sprite.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/hud/tower_ring.h"
#include "game/core/assets/resource_utils.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

void TowerSpots::Begin(SceneObject& map, SceneObject& overMap) {
  SceneObject* made = ResourceUtils::GetUnitOther("tower_option", &overMap);
  ring = made ? made->Get<TowerOption>() : nullptr;
  if (!ring) return;
  made->SetActive(false);

  cheapest = std::numeric_limits<int>::max();
  for (int id : GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().GetCurrentTowerWorld().towers)
    cheapest = std::min(cheapest, GameContainer::Instance().GetTowerCost(id).BuildCost());
  spots.clear();
  for (TowerPointController* place : map.GetAllInChildren<TowerPointController>(Search::All)) {
    place->PressingTowerPoint.Add(this, [this](TowerPointController& pressed) {
      if (ring) ring->OpenAt(pressed);
    });
    SceneObject& icon = SceneObject::Make("raise_icon", &place->Object());
    icon.SetLocalPosition({0.6f, 0.05f, -0.05f});
    auto& sprite = icon.Add<Sprite>();
    sprite.address = "icons/menu/arrow_up";
    sprite.size = {0.48f, 0.48f};
    sprite.tint = Graphics::Get().theme.ColourOf("gain");
    spots.push_back({*place, icon});
  }
  gold = -1;
}

TowerOption* TowerSpots::Ring() const { return ring.Get(); }

bool TowerSpots::CanRaise(const TowerPointController& place) const {
  auto* tower = dynamic_cast<Building*>(place.MyTower());
  if (!tower) return gold >= cheapest;
  if (!tower->CheckUpgradeMaxLevel()) return !tower->IsLock(0) && gold >= tower->GetPriceRaise();
  for (BranchType branch : {BranchType::Skill1, BranchType::Skill2})
    if (!tower->IsLock(branch == BranchType::Skill1 ? 1 : 2) && !tower->CheckUpgradeMaxLevelSkill(branch) &&
        gold >= tower->GetPriceRaiseSkill(branch))
      return true;
  return false;
}

// Whatever happens to a tower costs gold, or brings some.
void TowerSpots::OnUpdate() {
  const std::int64_t now = GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold);
  if (std::exchange(gold, now) == now) return;
  for (const Spot& spot : spots)
    if (spot.place) spot.raiseIcon->SetActive(CanRaise(*spot.place));
}

}  // namespace Drevan
