#pragma once

#include "game/battle/units/contact/target_collection.h"

namespace Drevan {

class Building;
class TowerAura;

// What auras around a tower add to it. Of several auras of one kind only the first counts; when it goes, the next one
// takes its place.
class TowerBuffManager {
 public:
  explicit TowerBuffManager(Building& tower) : tower(tower) {}

  void AddBuff(const TowerAura& by);
  void RemoveBuff(const TowerAura& by);
  void AppendTo(std::vector<StatChange>& changes) const;
  void Reset();

 private:
  template <class Act>
  void ForEach(Act act) const;
  void Refresh();

  Building& tower;
  std::vector<const TowerAura*> offered;  // in the order of coming
  // What is seen of it on the tower, for each stat.
  struct Sign {
    RPGStatType stat;
    Engine::LifeRef<Engine::SceneObject> effect{};
  };
  Sign signs[2] = {{RPGStatType::Damage}, {RPGStatType::AttackSpeed}};
};

// The ground around a tower on which all towers are stronger, that one included. It comes and goes with its tower.
class TowerAura final : public TargetCollection<Building> {
 public:
  void ActiveSkill(Building& owner, const StatChange& change);
  Building* Owner() const { return owner.Get(); }
  const StatChange& Change() const { return change; }
  bool IsLike(const TowerAura& other) const { return kind == other.kind; }

  void OnCreate() override;

 protected:
  Building* GetTarget(const Engine::Collider& touched) const override;
  bool FilterTarget(const Building&) const override { return true; }

 private:
  Engine::LifeRef<Building> owner;
  int kind = 0;  // the id of its tower
  StatChange change;
};
COMPONENT(TowerAura)

}  // namespace Drevan
