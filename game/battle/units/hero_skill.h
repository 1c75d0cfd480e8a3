#pragma once

#include "game/battle/units/effects.h"
#include "game/battle/units/skill.h"
#include "game/data/skill_rows.h"

namespace Drevan {

class HeroBase;
struct HeroData;

// An effect of the hero's own, in the colours of his outfit: "skill_active_impact".
EffectLink EffectOf(const HeroBase& hero, std::string_view name);

// What he shoots or throws has the colours of his outfit, too.
void Dress(const HeroBase& hero, Engine::SceneObject& projectile);

// One of a hero's four skills: the active one, which the player casts, and three that work by themselves.
class UnitSkill : public Skill {
 public:
  // --- of the active one
  virtual float Range() const { return 0; }                  // how far from him it can be sent; 0: anywhere
  virtual bool Aim(Engine::Vec2 /*place*/) { return true; }  // whether it can be sent there
  Engine::Vec2 target;                                       // where it goes

  void Update(float deltaTime) override;

 protected:
  HeroBase& Hero() const;
  EffectLink Effect(std::string_view name) const { return EffectOf(Hero(), name); }
  template <class Row>
  const Row& FindRow() const {
    return RowUpToLevel(RowsIn<Row>(Table()), Level());
  }

 private:
  const HeroData& Table() const;
};

template <class Row>
using HeroSkill = RowSkill<UnitSkill, Row>;

}  // namespace Drevan
