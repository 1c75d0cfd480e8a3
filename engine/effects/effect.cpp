#include "engine/effects/effect.h"

#include "engine/base/random.h"
#include "engine/effects/recipes.h"
#include "engine/object/pool.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

const Effects::Recipe* Effect::Recipe() const {
  return Effects::Recipes::Find(effect.empty() ? Object().GetName() : effect);
}

float Effect::Length() const {
  const Effects::Recipe* recipe = Recipe();
  return recipe ? recipe->length : 0;
}

Effects::Place Effect::Place() const {
  const Affine& world = Object().World();
  const float size = Vec2{world.yx, world.yy}.Length();
  const Vec2 end = target ? target->Position().Flat() : targetPlace;
  return {.at = Effects::ToPixels({world.x0, world.y0}),
          .turn = std::atan2(world.yx, world.yy) / degree,
          .scale = onScreen ? size * pixelsPerUnit : size,
          .mirrored = world.Determinant() < 0,
          .target = Effects::ToPixels(end)};
}

void Effect::Play() {
  running.reset();
  if (const Effects::Recipe* recipe = Recipe())
    running.emplace(*recipe, std::uint32_t(Random::Looks().Next()), Place());
}

void Effect::Stop() {
  if (running) running->Stop();
}

void Effect::Clear() { running.reset(); }

void Effect::OnEnable() {
  if (!remains) Play();
}

void Effect::OnLateUpdate() {
  if (!running) return;
  const float seconds = onScreen ? Time::RealDelta() : Time::Delta();
  if (remains)
    running->Advance(seconds);
  else
    running->Advance(seconds, Place());
  seenAt = Object().Position();
  if (!running->Ended()) return;
  running.reset();
  if (remains)
    Object().Destroy();
  else if (leaves)
    Pool::Despawn(Object());
}

void Effect::OnDespawn() {
  if (!running) return;
  running->Stop();
  if (!onScreen && !running->Ended()) {
    SceneObject& object = SceneObject::Make(Object().GetName());
    object.SetActive(false);
    object.SetPosition(seenAt);
    Effect& rest = object.Add<Effect>();
    rest.running = std::move(running);
    rest.remains = true;
    object.SetActive(true);
  }
  running.reset();
}

}  // namespace Engine
