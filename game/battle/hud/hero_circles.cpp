#include "game/battle/hud/hero_circles.h"

namespace Drevan {

using namespace Engine;

void DrawCircleOnGround(SceneObject& circle, Vec2 place) {
  constexpr float farthest = 50;  // so that everything that stands is drawn after it
  circle.SetPosition({place, farthest});
  if (auto* picture = circle.Get<Sprite>()) picture->size = Vec2{2, 2} * circleRadius;
}

void HeroCircle::SetTarget(HeroBase& hero, std::optional<float> newRadius) {
  target = hero;
  radius = newRadius;
  Follow();
}

void HeroCircle::Follow() {
  if (!target) return;
  DrawCircleOnGround(Object(), target->Place());
  Object().SetLocalScale(radius.value_or(target->SearchTarget().GetRangeAttack()) / circleRadius);
}

void SelectHeroUiController::InitSelectCircle(int heroId) {
  static const std::map<int, Colour> colours = {{1001, {255, 245, 38, 255}},
                                                {1002, {255, 148, 38, 255}},
                                                {1003, {183, 4, 0, 255}},
                                                {1004, {0, 255, 0, 255}},
                                                {1006, {0, 166, 153, 255}}};
  if (const auto own = colours.find(heroId); own != colours.end()) imgGlow->tint = own->second.Faded(0.6f);
}

}  // namespace Drevan
