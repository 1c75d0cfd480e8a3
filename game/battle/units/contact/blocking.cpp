/*
 * Pairs enemies with the allies that hold them up. The link is kept on both sides: the enemy's
 * collider remembers one blocker, and the ally keeps a list of the enemies it took. In a physics
 * step with targets in reach, the ally first drops those that now name another blocker, then fills
 * the list up to blockNumber. A hero's pull sets only the enemy's side, so the list of the ally
 * that held it gives it up in such a step.
 */
#include "game/battle/units/contact/blocking.h"

#include <limits>

#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/enemy_base.h"

namespace Drevan {

using namespace Engine;

void EnemyBlockCollider::OnCreate() { owner = Object().GetInParents<EnemyBase>(); }

void EnemyBlockCollider::OnDisable() {
  if (Blocker()) RemoveBlock();
}

// A dead blocker counts as none, so the enemy can be taken over before anybody releases it.
bool EnemyBlockCollider::CanTakeBlock() const { return !Blocker() || !Blocker()->IsAlive(); }

void EnemyBlockCollider::SetBlock(Dummy& blocker) {
  if (owner->traitType == TraitEnemyType::Trickster) return;
  target = blocker;
  owner->OnBlockedBy(blocker);
}

void EnemyBlockCollider::MoveToBlockTarget() {
  Dummy* blocker = Blocker();
  if (blocker && owner->GetMoveType() != MoveType::None) owner->MoveToBlockTarget(*blocker);
}

void EnemyBlockCollider::RemoveBlock() {
  if (owner->traitType == TraitEnemyType::Trickster) return;
  // Read before the link is cleared, because OnReleased is still told who held the enemy.
  Dummy* blocker = Blocker();
  target = nullptr;
  owner->OnReleased(blocker);
}

float EnemyBlockCollider::Distance() const {
  const Dummy* blocker = Blocker();
  return blocker ? Engine::Distance(owner->Place(), blocker->Place()) : std::numeric_limits<float>::max();
}

void AllyBlockEnemy::OnCreate() { owner = Object().GetInParents<Dummy>(); }

EnemyBase* AllyBlockEnemy::SelectTarget() const {
  for (EnemyBase* one : Targets())
    if (one->IsAlive() && one->outSpawnObstacle && one->GetMoveType() != MoveType::Fly) return one;
  return nullptr;
}

EnemyBase* AllyBlockEnemy::NearestFree() const {
  const Vec2 middle = owner->Place();
  return Best([&](const EnemyBase& one) -> std::optional<float> {
    // The own list is asked as well as the enemy: a Trickster never records its blocker, so
    // CanTakeBlock stays true for it, and it would otherwise fill several places.
    if (!one.IsAlive() || !one.outSpawnObstacle || one.GetMoveType() == MoveType::Fly || IsContain(one) ||
        !one.BlockCollider().CanTakeBlock())
      return std::nullopt;
    return -(one.Place() - middle).LengthSquared();
  });
}

void AllyBlockEnemy::OnPhysicsStep() {
  if (Targets().empty()) return;
  // Another may have taken over, or a taunt may have ended.
  std::erase_if(blockList, [&](const EnemyBase* one) {
    // A Trickster's collider never names this ally, so the comparison alone would drop it at each
    // step.
    return one->traitType != TraitEnemyType::Trickster && one->BlockCollider().Blocker() != owner;
  });
  while (int(blockList.size()) < blockNumber) {
    EnemyBase* nearest = NearestFree();
    if (!nearest) return;
    blockList.push_back(nearest);
    nearest->BlockCollider().SetBlock(*owner);
  }
}

void AllyBlockEnemy::OnContactLeave(Collider& own, Collider& other) {
  AllyTargetCollection::OnContactLeave(own, other);
  EnemyBase* enemy = GetTarget(other);
  // An enemy that someone else has taken over meanwhile leaves the list, but its new blocker keeps
  // it.
  if (enemy && std::erase(blockList, enemy) && enemy->BlockCollider().Blocker() == owner)
    enemy->BlockCollider().RemoveBlock();
}

void HeroAttractiveCollider::OnContactEnter(Collider&, Collider& other) {
  auto* hero = Object().GetInParents<Dummy>();
  auto* enemy = dynamic_cast<EnemyBase*>(BodyCollider::Find(other));
  // CanTakeBlock isn't asked, so this replaces even a blocker who lives.
  if (hero && enemy && enemy->GetMoveType() != MoveType::Fly) enemy->BlockCollider().SetBlock(*hero);
}

}  // namespace Drevan
