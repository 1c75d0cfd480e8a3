#include "game/battle/towers/range_circle_visual.h"

#include "engine/motion/sprite.h"
#include "engine/time/frame.h"
#include "game/battle/towers/building.h"
#include "game/core/assets/resource_utils.h"
#include "game/data/game_container.h"

namespace Drevan {

using namespace Engine;

RangeCircleVisual* RangeCircleVisual::Instance() {
  static LifeRef<RangeCircleVisual> instance;  // gone with its scene
  if (!instance) {
    if (SceneObject* circle = ResourceUtils::GetUnitOther("range_circle", nullptr)) {
      instance = circle->Get<RangeCircleVisual>();
      instance->Hide();
    }
  }
  return instance.Get();
}

void RangeCircleVisual::Show(Vec2 position, float radius) {
  if (radius <= 0) return Hide();
  Object().SetPosition(position);
  Object().SetLocalScale(0);
  Get<Sprite>()->size = Vec2{2, 2} * radius;
  grown = 0;
  Object().SetActive(true);
}

void RangeCircleVisual::ShowRangePreviewTower(const TowerData& tower, Vec2 position) {
  Show(position, tower.GetDataStatFinalByLevel(1).detectRangeAttack);
}

void RangeCircleVisual::ShowRangeBuildingByLevel(const Building& tower, int level) {
  if (!tower.Stats().ContainStat(RPGStatType::RangeDetect)) return Hide();
  const TowerData& data = *GameContainer::Instance().GetTowerData(tower.Id());
  Show(tower.Place(), data.GetDataStatFinalByLevel(level).detectRangeAttack);
}

void RangeCircleVisual::ShowRangeBuildingByCurrentStat(const Building& tower) {
  Show(tower.Place(), tower.Stats().Value(RPGStatType::RangeDetect));
}

void RangeCircleVisual::Hide() { Object().SetActive(false); }

void RangeCircleVisual::SetColor(Colour colour) { Get<Sprite>()->tint = colour; }

void RangeCircleVisual::OnUpdate() {
  if (grown >= 1) return;
  grown = std::min(grown + Time::RealDelta() / 0.2f, 1.f);
  Object().SetLocalScale(grown);
}

}  // namespace Drevan
