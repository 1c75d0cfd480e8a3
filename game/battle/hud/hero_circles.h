#pragma once

#include <optional>

#include "engine/motion/sprite.h"
#include "game/battle/units/hero_base.h"

namespace Drevan {

// Circles on the ground are drawn for this radius at scale 1.
constexpr float circleRadius = 2.8f;
void DrawCircleOnGround(Engine::SceneObject& circle, Engine::Vec2 place);

// A circle that goes with a hero: how far he shoots, or where his skill may hit.
class HeroCircle final : public Engine::Component {
 public:
  // Without a radius it is his attack range, also when that changes.
  void SetTarget(HeroBase& hero, std::optional<float> radius = {});
  void OnUpdate() override { Follow(); }

 private:
  void Follow();
  Engine::Ref<HeroBase> target;
  std::optional<float> radius;
};
COMPONENT(HeroCircle)

// The ring under a selected hero, in a colour of his own.
class SelectHeroUiController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Sprite> imgGlow;
  void InitSelectCircle(int heroId);
};
COMPONENT(SelectHeroUiController, imgGlow)

}  // namespace Drevan
