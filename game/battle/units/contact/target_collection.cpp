/*
 * Picks targets from the units that a range has collected. GetTarget leads from a touched collider
 * to a unit, by the block collider for enemies and by the body for an enemy's own search;
 * FilterTarget judges whether the unit suits the collection. The selections then look through
 * Targets() for those that fit at the moment, and come back empty when nobody does.
 */
#include "game/battle/units/contact/target_collection.h"

#include "engine/base/random.h"
#include "game/battle/units/contact/blocking.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/enemy_base.h"

namespace Drevan {

using namespace Engine;

EnemyBase* AllyTargetCollection::GetTarget(const Collider& touched) const {
  const auto* block = touched.Get<EnemyBlockCollider>();
  return block ? block->Owner() : nullptr;
}

bool AllyTargetCollection::FilterTarget(const EnemyBase& enemy) const {
  return enemy.IsAlive() && (targetType == MoveType::All || targetType == enemy.GetMoveType());
}

EnemyBase* AllyTargetCollection::SelectTarget() const {
  // The first that fits in the collection's order, which needn't be the nearest.
  for (EnemyBase* one : Targets())
    if (one->IsAlive() && one->canChooseIsTarget && one->GetMoveType() != MoveType::Fly) return one;
  return nullptr;
}

static bool IsSeen(const EnemyBase& enemy) {
  // A cloaked enemy is only passed over, not removed, so it can be chosen again as soon as the
  // status ends.
  return enemy.canChooseIsTarget && !enemy.StatusController().ExistStatus(StatusType::Cloak);
}

EnemyBase* TowerRangeTargetCollection::SelectTarget() const {
  const Vec2 middle = Position().Flat();
  return Best([&](const EnemyBase& one) {
    // The squared distance is negated so that nearer scores higher: 3 away gives -9, 5 away gives
    // -25.
    return IsSeen(one) ? std::optional(-(one.Place() - middle).LengthSquared()) : std::nullopt;
  });
}

EnemyBase* TowerRangeTargetCollection::SelectTargetHpHighest() const {
  return Best([](const EnemyBase& one) {
    // The share of health left counts, not the amount: 50 of 50 beats 900 of 1000.
    return IsSeen(one) ? std::optional(one.Stats().GetHealth()->CalculateCurrentPercent()) : std::nullopt;
  });
}

EnemyBase* TowerRangeTargetCollection::SelectTargetDifferent(std::span<EnemyBase* const> listed) const {
  std::vector<EnemyBase*> others;
  for (EnemyBase* one : Targets()) {
    if (!one->canChooseIsTarget) continue;
    // Anyone not listed yet is taken at once. Only when all who can be chosen are listed does
    // chance pick one of them again.
    if (std::find(listed.begin(), listed.end(), one) == listed.end()) return one;
    others.push_back(one);
  }
  return others.empty() ? nullptr : others[std::size_t(Random::Game().Int(0, int(others.size())))];
}

void TowerRangeTargetCollection::SelectTargets(int quantity, std::vector<LifeRef<EnemyBase>>& chosen) const {
  // Earlier content is dropped, so a quantity of 0 or less leaves the list empty.
  chosen.clear();
  for (EnemyBase* one : Targets())
    if (int(chosen.size()) < quantity && IsSeen(*one)) chosen.push_back(*one);
}

Dummy* EnemyRangerSearchTarget::GetTarget(const Collider& touched) const {
  const auto* body = touched.Get<BodyCollider>();
  // The owner is taken without asking whether he lives; that is left to FilterTarget.
  return body ? body->Owner() : nullptr;
}

bool EnemyRangerSearchTarget::FilterTarget(const Dummy& unit) const {
  return unit.IsAlive() && unit.unitType == UnitType::Hero;
}

Dummy* EnemyRangerSearchTarget::SelectTarget() const {
  for (Dummy* one : Targets())
    if (one->IsAlive()) return one;
  return nullptr;
}

std::vector<Dummy*> EnemyRangerSearchTarget::GetListTarget(int numbReq, const Dummy& owner) const {
  std::vector<Dummy*> nearest;
  for (Dummy* one : Targets())
    if (one->IsAlive()) nearest.push_back(one);
  const Vec2 from = owner.Place();
  // Stable, so that units equally far away keep the collection's order.
  std::stable_sort(nearest.begin(), nearest.end(), [from](const Dummy* a, const Dummy* b) {
    return (a->Place() - from).LengthSquared() < (b->Place() - from).LengthSquared();
  });
  // Too few units are all returned. A negative number counts as 0: with three found and -1 asked
  // for, the list ends up empty.
  if (int(nearest.size()) > numbReq) nearest.resize(std::size_t(std::max(numbReq, 0)));
  return nearest;
}

}  // namespace Drevan
