#pragma once

#include "engine/object/fields.h"
#include "game/battle/units/damage.h"
#include "game/battle/units/skill.h"
#include "game/battle/units/stats.h"
#include "game/battle/units/status/status_controller.h"
#include "game/battle/units/unit_spine.h"
#include "game/battle/units/unit_state.h"
#include "game/core/update/global_update_system.h"

namespace Drevan {

class Dummy;

// Whoever takes part in a battle. It ticks through the global update list while it is enabled, and begins each life
// afresh: without a state, a status or a modifier of the last one.
class Unit : public Engine::Component, public IUpdateSystem {
 public:
  bool notSetUpZAxis = false;  // else its depth follows its height when it appears

  UnitType unitType = UnitType::None;
  PriorityTargetType priorityTargetType = PriorityTargetType::None;
  UnitClassType unitClassType = UnitClassType::None;
  DamageType damageType = DamageType::Physical;
  bool immutable = false;  // no status takes hold of it

  int Id() const { return id; }
  void SetId(int newId) { id = newId; }

  const RPGStatCollection& Stats() const { return *stats; }
  RPGStatCollection& Stats() { return *stats; }
  void SetStats(RPGStatCollection& shared) { stats = &shared; }  // of a tower, for who fights with it
  StatusOverTimeController& StatusController() { return statuses; }
  const StatusOverTimeController& StatusController() const { return statuses; }
  UnitState& State() { return state; }
  const UnitState& State() const { return state; }
  UnitSpine& Spine() { return *spine; }
  SkillSet& Skills() { return skills; }
  const SkillSet& Skills() const { return skills; }

  // For so many game seconds.
  void AddStatModifierFor(float seconds, RPGStatType stat, const RPGStatModifier& modifier);

  virtual bool IsAlive() const { return true; }
  // Takes it out of the battle.
  virtual void Remove() = 0;

  // Turns it, with all that hangs on it, to face a place.
  virtual void Flip(float positionX);
  Engine::Vec2 Place() const { return Object().World()({}); }
  // Moves it, with the depth that belongs there.
  void SetPlace(Engine::Vec2 place);
  // Where somebody who arrives in so many seconds finds it.
  virtual Engine::Vec2 GetFuturePosition(float /*seconds*/) const { return Place(); }

  virtual Dummy* CurrentTarget() const { return nullptr; }
  virtual Engine::Vec2 BarAnchor() const { return {}; }  // above its head, in its own space
  virtual float EffectScale() const { return 1; }        // of effects that sit on it

  void SetShown(bool shown);
  void SetAlpha(float alpha);
  void SetColdLook(bool cold);

  // --- what statuses and others tell it
  virtual void OnSetState(ActionState /*state*/) {}
  virtual void HandleOnStun() {}
  virtual void HandleAfterStun() {}
  virtual void OnHardControlEnded() {}                     // of those that hold a unit, none is left
  virtual bool OnTaunted(Dummy& /*by*/) { return false; }  // whether it cares
  virtual void OnTauntEnded(const Unit* /*by*/) {}         // who may be gone
  virtual bool OnTerrified() { return false; }
  virtual void OnTerrifyEnded() {}
  virtual void SetSilent(bool silent) { state.SetSilent(silent); }
  // Its hit did so much to the victim, which may have died of it.
  virtual void OnDamageDealt(Dummy& /*victim*/, const DamageInfo& /*hit*/, float /*damage*/) {}
  virtual void OnKilled(Dummy& victim) {
    skills.Tell([&](Skill& one) { one.OnKilled(victim); });
  }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDespawn() override;

 protected:
  virtual std::unique_ptr<UnitSpine> MakeSpine() { return std::make_unique<UnitSpine>(*this); }

 private:
  int id = 0;
  RPGStatCollection ownStats;
  RPGStatCollection* stats = &ownStats;
  UnitState state{*this};
  StatusOverTimeController statuses{*this};
  std::unique_ptr<UnitSpine> spine;
  SkillSet skills{*this};
};

namespace Detail {
template <class Class>
Class* OwnerOf(void (Class::*)());
}

template <auto operation>
void Does(Unit& unit) {
  using Class = std::remove_pointer_t<decltype(Detail::OwnerOf(operation))>;
  (static_cast<Class&>(unit).*operation)();
}

}  // namespace Drevan
