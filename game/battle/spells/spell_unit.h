#pragma once

#include "game/battle/units/effects.h"
#include "game/battle/units/hero_base.h"
#include "game/data/rows.h"
#include "game/data/spells.h"

namespace Drevan {

class EnemyBase;

namespace Spell {

// A spell in battle. It has no body: it casts at a place, and helps the hero who carries it by itself. That of the
// extra slot has no hero. Each kind is a class with its family's id, Spell4003.
class SpellUnitBase : public Unit {
 public:
  // None, and a line in the log, for an id without a spell.
  static SpellUnitBase* Spawn(int spellId, int level, HeroBase* hero);

  int Level() const { return level; }
  HeroBase* Hero() const { return hero.Get(); }
  const SpellStatBase& Row() const { return RowUpToLevel(data->spellStats, level); }
  // How far it reaches: a table's range goes from edge to edge.
  float Radius() const { return Row().range / 2; }
  // It is never refused, and rests from then on; `callback` comes once.
  void ActiveSkillToTarget(Engine::Vec2 target, const std::function<void()>& callback = nullptr);
  bool IsReady() const { return countTime <= 0; }
  float CooldownLeft() const { return std::max(countTime, 0.f); }
  void ClearCooldown() { countTime = 0; }
  Engine::Signal<SpellUnitBase&, Unit&> OnSkillPassive;  // it has struck by itself, because of this unit

  void Remove() override {}
  void OnKilled(Dummy& victim) override {
    if (Hero()) Hero()->onSpellKilled(victim);
  }
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void Cast(Engine::Vec2 target) = 0;
  // --- what helps the hero
  virtual void OnHeroHurt(const DamageInfo& /*hit*/) {}    // by somebody, not by the map
  virtual void OnTargetHurt(const DamageInfo& /*hit*/) {}  // somebody whom he has aimed at in this life of it
  virtual void Help(HeroBase& /*hero*/, float /*deltaTime*/) {}

  // Of one of the lists in its own table.
  template <class Data, class One>
  const One& RowOf(std::vector<One> Data::*list) const {
    return RowUpToLevel(dynamic_cast<const Data&>(*data).*list, level);
  }
  // Touches every enemy in a circle once, in a window of so many seconds.
  void Touch(Engine::Vec2 place, float radius, float time, std::function<void(EnemyBase& enemy)> touch);
  static void ShowAt(const EffectLink& effect, Engine::Vec2 place, float scale);
  // What one of its hits does, with all that the battle has added to the spell.
  float Power(float damage) const { return damage * Stats().Value(RPGStatType::Damage); }

 private:
  int level = 1;
  float countTime = 0;  // seconds until it is ready
  const SpellData* data = nullptr;
  Engine::Ref<HeroBase> hero;
  Engine::LifeRef<EnemyBase> watched;
};

}  // namespace Spell
}  // namespace Drevan
