#pragma once

#include "engine/base/signal.h"
#include "engine/contacts/collider.h"
#include "game/battle/units/unit_enums.h"

namespace Drevan {

class Dummy;
class EnemyBase;

// The units of one class that are inside a range, in the order of entering. It has a collider beside it. A unit is in
// the list only as long as its own collider is there, so nobody in it is gone; but some may be dying.
template <class T>
class TargetCollection : public Engine::Component {
 public:
  const std::vector<T*>& Targets() const { return targets; }
  bool Contains(const T& unit) const { return std::find(targets.begin(), targets.end(), &unit) != targets.end(); }
  Engine::Signal<T&> entered, left;

  // Whom it admits, for those that ask.
  MoveType targetType = MoveType::Ground;
  void SetTargetType(MoveType type) { targetType = type; }

  void OnContactEnter(Engine::Collider&, Engine::Collider& other) override {
    T* found = GetTarget(other);
    if (!found || Contains(*found) || !FilterTarget(*found)) return;
    targets.push_back(found);
    entered.Emit(*found);
  }
  void OnContactLeave(Engine::Collider&, Engine::Collider& other) override {
    T* found = GetTarget(other);
    if (found && std::erase(targets, found)) left.Emit(*found);
  }

  // The one for which `worth` gives the most, the first among equals. Nobody counts for whom it gives none.
  template <class Worth>
  T* Best(Worth worth) const {
    T* best = nullptr;
    std::optional<float> most;
    for (T* one : targets) {
      std::optional<float> value = worth(*one);
      if (value && (!most || *value > *most)) best = one, most = value;
    }
    return best;
  }

 protected:
  virtual T* GetTarget(const Engine::Collider& touched) const = 0;  // the unit behind a collider
  virtual bool FilterTarget(const T& unit) const = 0;

 private:
  std::vector<T*> targets;
};

// Enemies in the range of a tower, of an ally, or of another enemy. It stands on the layer find_enemies.
class AllyTargetCollection : public TargetCollection<EnemyBase> {
 public:
  // The first living one that doesn't fly.
  virtual EnemyBase* SelectTarget() const;

 protected:
  EnemyBase* GetTarget(const Engine::Collider& touched) const override;
  bool FilterTarget(const EnemyBase& enemy) const override;
};
COMPONENT(AllyTargetCollection, targetType)

// The same, with the choices of towers. Cloaked enemies are passed over.
class TowerRangeTargetCollection final : public AllyTargetCollection {
 public:
  EnemyBase* SelectTarget() const override;  // the nearest to its middle
  EnemyBase* SelectTargetHpHighest() const;
  // The first who isn't listed, cloaked or not; anybody when all are.
  EnemyBase* SelectTargetDifferent(std::span<EnemyBase* const> listed) const;
  void SelectTargets(int quantity, std::vector<Engine::LifeRef<EnemyBase>>& chosen) const;  // the first ones
};
COMPONENT_OF(TowerRangeTargetCollection, AllyTargetCollection)

// Heroes, soldiers and other allies in the range of an enemy. It stands on the layer find_allies.
class EnemyRangerSearchTarget : public TargetCollection<Dummy> {
 public:
  Dummy* SelectTarget() const;  // the first living one
  // The nearest living ones to the owner, so many at most.
  std::vector<Dummy*> GetListTarget(int numbReq, const Dummy& owner) const;

 protected:
  Dummy* GetTarget(const Engine::Collider& touched) const override;
  bool FilterTarget(const Dummy& unit) const override;
};
using EnemyTargetCollection = EnemyRangerSearchTarget;
COMPONENT(EnemyRangerSearchTarget)

}  // namespace Drevan
