#pragma once

#include <memory>

#include "game/battle/units/damage.h"

namespace Drevan {

class EnemyBase;

// What a kind of enemy can do beyond walking and fighting. Each enemy has its own; a kind overrides what it needs.
class SkillEnemy {
 public:
  virtual ~SkillEnemy() = default;

  virtual void Init() {}                      // at every spawn: read the row of the enemy's level, forget the last life
  virtual void Update(float /*deltaTime*/) {  // while it lives
    if (timeCooldown > 0 && CanCastSkill()) CastSkill();
  }
  // Its cooldown is over, it lives, and nothing keeps it from using skills.
  virtual bool CanCastSkill() const;
  virtual void CastSkill() { StatCooldown(); }
  void StatCooldown();

  virtual void OnHurt(const DamageInfo& /*info*/) {}  // and it may have died of it
  virtual void OnHit(Dummy& /*victim*/) {}            // right before its blow hurts
  virtual void OnDead() {}
  // Whether more comes after its fall. Then the skill itself calls EndDeath, once that is over.
  virtual bool EndsDeath() const { return false; }
  virtual void OnDieAnimationEnd() {}  // of such a one

  template <class Skill>
  static std::unique_ptr<SkillEnemy> Make() {
    return std::make_unique<Skill>();
  }

 protected:
  EnemyBase& Enemy() const { return *enemy; }
  void EndDeath(float delay = 0);  // it is out of play, and goes back to the pool
  float timeCooldown = 0;          // seconds; 0: it doesn't cast by itself

 private:
  friend class EnemyBase;
  EnemyBase* enemy = nullptr;
  double lastTimeCastSkill = 0;
};

}  // namespace Drevan
