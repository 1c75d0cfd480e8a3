/*
 * Picks the enemy that an ally fights and tells listeners when the way of fighting changes between
 * melee, range and none. Every physics step runs Choose over the block circle and, if there is
 * one, the shooting circle, then stores the target and emits on a change of type. The range
 * setters work on the scale of the shooting circle, and each change of it is announced as an
 * event.
 */
#include "game/battle/units/contact/ally_search.h"

#include "engine/events/events.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/base/math_utils.h"
#include "game/core/events/game_play_event.h"
#include "game/core/game_config.h"

namespace Drevan {

using namespace Engine;

void AllySearchTarget::OnCreate() { owner = Object().GetInParents<Dummy>(); }

AllyBlockEnemy& AllySearchTarget::Block() const {
  if (!block) block = Get<AllyBlockEnemy>();
  return *block;
}

EnemyBase* AllySearchTarget::Target() const { return target.Get(); }

void AllySearchTarget::OnDisable() {
  // Cleared without a signal, so listeners aren't told here; the next step after switching on
  // emits if it finds a target.
  target = nullptr;
  targetAttackType = AttackType::None;
}

void AllySearchTarget::OnPhysicsStep() {
  const auto [chosen, type] = Choose();
  // Stored before the signal, so that a listener that asks for the target gets the new one. A new
  // target of the same type emits nothing.
  target = chosen;
  if (type == targetAttackType) return;
  targetAttackType = type;
  attackTypeChanged.Emit(type);
}

std::pair<EnemyBase*, AttackType> AllySearchTarget::Choose() const {
  EnemyBase* current = Target();
  // An enemy already held stays the target even if canChooseIsTarget has been turned off since;
  // this keeps the ally from switching between enemies that it blocks.
  if (current && current->IsAlive() && Block().IsContain(*current)) return {current, AttackType::Melee};
  for (EnemyBase* one : Block().BlockList())
    if (one->IsAlive() && one->canChooseIsTarget) return {one, AttackType::Melee};
  if (rangerCollider) {
    const Vec2 from = owner->Place();
    EnemyBase* nearest = rangerCollider->Best([&](const EnemyBase& one) -> std::optional<float> {
      if (!one.IsAlive() || !one.canChooseIsTarget || one.StatusController().ExistStatus(StatusType::Cloak))
        return std::nullopt;
      // Best looks for the highest score, so the distance is negated: enemies 2 and 3 away score
      // -4 and -9, and the nearer wins. The square orders them just as well and saves a root.
      return -(one.Place() - from).LengthSquared();
    });
    if (nearest) return {nearest, AttackType::Range};
  }
  EnemyBase* near = Block().SelectTarget();
  if (near && near->canChooseIsTarget) return {near, AttackType::Melee};
  return {nullptr, AttackType::None};
}

float AllySearchTarget::Distance() const {
  const EnemyBase* enemy = Target();
  if (!enemy) return 0;
  // Measured to the spot beside the enemy from which a melee blow lands, not to the enemy itself.
  const Vec3 spot = MathUtils::GetPositionToMeleeAttack(owner->Position(), enemy->Position(), 0.3f);
  return Engine::Distance(owner->Place(), spot.Flat());
}

std::vector<EnemyBase*> AllySearchTarget::SelectTargets(int quantity) const {
  // With a shooting circle only that one is asked, even when it is empty and the block circle
  // isn't.
  std::vector<EnemyBase*> chosen = rangerCollider ? rangerCollider->Targets() : Block().Targets();
  std::erase_if(chosen, [](const EnemyBase* one) { return !one->canChooseIsTarget; });
  // Fewer come back when there aren't enough.
  chosen.resize(std::min(chosen.size(), std::size_t(quantity)));
  return chosen;
}

void AllySearchTarget::SetRangeBlock(float radius) {
  if (auto* circle = Get<CircleCollider>()) circle->radius = radius;
}

void AllySearchTarget::SetTargetType(MoveType type) {
  Block().SetTargetType(type);
  if (rangerCollider) rangerCollider->SetTargetType(type);
}

void AllySearchTarget::SetRangeAttack(float radius) {
  if (!rangerCollider) return;
  // The range is kept only as the circle's scale; GetRangeAttack multiplies by the same ratio to
  // get it back.
  rangerCollider->Object().SetLocalScale(radius / GameConfig::RatioConvertSizeRangeDetect);
  AnnounceRange();
}

// Works on the current range, so calls add up: 1.5 twice makes 2.25 times the range, and undoing
// 1.5 takes 1 / 1.5.
void AllySearchTarget::ScaleRangeDetect(float ratio) { SetRangeAttack(GetRangeAttack() * ratio); }

float AllySearchTarget::GetRangeAttack() const {
  return rangerCollider ? rangerCollider->Object().LocalScale().x * GameConfig::RatioConvertSizeRangeDetect : 0;
}

void AllySearchTarget::AnnounceRange() const {
  Events::Emit(GamePlayEvent::OnUpdateRangeAttack,
               UpdateRangeData{rangerCollider->Object().LocalScale().x, owner->Id()});
}

}  // namespace Drevan
