/*
 * Plays a recipe at the place of an object. Play makes a Running from the recipe and the current
 * place, OnLateUpdate moves it on and notes the position in seenAt, Enter announces the planes it
 * uses, and DrawInWorld or DrawOnCanvas turns its pixels, y down, into units. When the object is
 * despawned in the world, what still shows moves to a new object marked `remains`, which destroys
 * itself at the end.
 */
#include "engine/effects/effect.h"

#include "engine/base/random.h"
#include "engine/effects/effect_view.h"
#include "engine/effects/recipes.h"
#include "engine/motion/skeleton.h"
#include "engine/object/pool.h"
#include "engine/object/scene_object.h"
#include "engine/sound/sound.h"

namespace Engine {

const Effects::Recipe* Effect::Recipe() const {
  return Effects::Recipes::Find(effect.empty() ? Object().GetName() : effect);
}

float Effect::Length() const {
  const Effects::Recipe* recipe = Recipe();
  return recipe ? recipe->length : 0;
}

// The scale comes from the y axis alone; DrawInWorld makes up for a different width. On a canvas,
// pixelsPerUnit cancels the division in DrawOnCanvas.
Effects::Place Effect::Place() const {
  const Affine& world = Object().World();
  const float size = Vec2{world.yx, world.yy}.Length();
  const Vec2 end = target ? target->Position().Flat() : targetPlace;
  return {.at = Effects::ToPixels({world.x0, world.y0}),
          .turn = std::atan2(world.yx, world.yy) / degree,
          .scale = IsOnCanvas() ? size * pixelsPerUnit : size,
          .mirrored = world.Determinant() < 0,
          .target = Effects::ToPixels(end)};
}

void Effect::Play() {
  // Emptied even when no recipe is found, so an unknown name leaves nothing playing.
  running.reset();
  const Effects::Recipe* recipe = Recipe();
  if (!recipe) return;
  running.emplace(*recipe, std::uint32_t(Random::Looks().Next()), Place());
  seenAt = Object().Position();
  Sound::Play(recipe->sound);
}

void Effect::Stop() {
  if (running) running->Stop();
}

void Effect::Clear() { running.reset(); }

void Effect::OnEnable() {
  StagePart::OnEnable();
  if (!remains) Play();
}

void Effect::OnLateUpdate() {
  if (!running) return;
  // What remains has no object to follow, so it gets no new place.
  if (remains)
    running->Advance(Delta());
  else
    running->Advance(Delta(), Place());
  seenAt = Object().Position();
  if (!running->Ended()) return;
  // Emptied first, so that an OnDespawn that follows has nothing left to hand on.
  running.reset();
  if (remains)
    Object().Destroy();
  else if (leaves)
    Pool::Despawn(Object());
}

void Effect::OnDespawn() {
  if (!running) return;
  running->Stop();
  if (!IsOnCanvas() && !running->Ended()) {
    SceneObject& object = SceneObject::Make(Object().GetName());
    // The object stays inactive until `remains` is set, since OnEnable would otherwise play from
    // the beginning.
    object.SetActive(false);
    object.SetPosition(seenAt);
    Effect& rest = object.Add<Effect>();
    rest.running = std::move(running);
    rest.remains = true;
    object.SetActive(true);
  }
  running.reset();
}

// On the ground, behind and before the unit that carries it. What no unit carries is in front of everything.
void Effect::Enter() {
  if (!running) return;
  Skeleton* unit = Object().GetInParents<Skeleton>();
  if (const Effects::Flash flash = running->UnitFlash(); unit && flash.strength > 0)
    unit->AddLook(Effects::Flashed({}, flash));
  ShakeStage(running->CameraShake() / pixelsPerUnit);

  const DrawRank around = unit ? unit->Rank() : Rank();
  for (const Effects::Plane plane : {Effects::Plane::Ground, Effects::Plane::Behind, Effects::Plane::Front}) {
    if (!running->Uses(plane)) continue;
    const int side = plane == Effects::Plane::Front ? 1 : -1;
    DrawRank rank = around;
    rank.aroundUnit = side;
    if (unit && unit->IsBuilding()) rank.inBuilding = side;
    if (plane == Effects::Plane::Ground) rank.plane = DrawRank::Ground;
    if (plane == Effects::Plane::Front && !unit && !remains) rank.plane = DrawRank::Above;
    rank.order = drawOrder, rank.life = LifeId();
    // The plane given here comes back as `step` in DrawInWorld.
    Join(rank, int(plane));
  }
}

void Effect::DrawInWorld(DrawList& list, const Affine& lens, int step) {
  constexpr float unit = 1 / pixelsPerUnit;
  // Whoever carries it may be drawn beside his place.
  const Vec2 aside = remains ? Vec2() : Object().Position().Flat() - seenAt.Flat();
  if (!running) return;
  Affine place{unit, 0, 0, -unit, aside.x, aside.y};
  // What is larger in one direction is as wide as that.
  const Affine& world = Object().World();
  const float tall = Vec2{world.yx, world.yy}.Length(), wide = tall > 0 ? Vec2{world.xx, world.xy}.Length() / tall : 1;
  // Stretches about the object's own x, so that its place stays put: with wide 2 and x0 3, x 3
  // becomes 2 * 3 - 3 = 3 and x 4 becomes 5.
  if (!remains && std::abs(wide - 1) > 0.01f) place = Affine{wide, 0, 0, 1, world.x0 * (1 - wide), 0} * place;
  Effects::Draw(*running, Effects::Plane(step), list, lens * place);
}

void Effect::DrawOnCanvas(DrawList& list, const Affine& place, const Look& look) {
  constexpr float unit = 1 / pixelsPerUnit;
  // Leads from the world back to the object's own space, then to where the canvas puts it.
  const Affine lens = place * Object().World().Inverse() * Affine{unit, 0, 0, -unit};
  for (const Effects::Plane plane : {Effects::Plane::Ground, Effects::Plane::Behind, Effects::Plane::Front})
    if (running && running->Uses(plane)) Effects::Draw(*running, plane, list, lens, look);
}

}  // namespace Engine
