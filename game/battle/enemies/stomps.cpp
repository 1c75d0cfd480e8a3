#include "engine/sound/sound.h"
#include "game/battle/enemies/skills.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan {

using namespace Engine;

namespace {

struct Stomp {
  Name moment;  // in the animation
  float damage, stunTime;
  std::optional<DamageType> damageType{};
  const char* effect;
  std::string sound;
};

std::vector<Stomp> StompsOf(const EnemyData3033Skill& row) {
  return {{"skill_1", row.damage, row.stunTime, DamageType::Physical, "Enemy/3033_skill_2_impact",
           ResourceSoundManager::GetSoundEnemy(3033, SoundConstant::ENEMY_3033_SKILL())}};
}

std::vector<Stomp> StompsOf(const EnemyData3035Skill& row) {
  return {{"stomping",
           row.damageLight,
           0,
           {},
           "Enemy/3035_skill_2_impact_1",
           ResourceSoundManager::GetSoundEnemy(3033, SoundConstant::ENEMY_3033_SKILL())},
          {"skill_2",
           row.damageHeavy,
           row.stunDuration,
           {},
           "Enemy/3035_skill_2_impact_2",
           ResourceSoundManager::GetSoundEnemy(3035, SoundConstant::ENEMY_3035_SKILL_IMPACT_2)}};
}

// Shakes the ground under those around it once somebody holds it up.
template <class Row>
class Stomps final : public EnemySkill<Row> {
  using Base = EnemySkill<Row>;
  using Base::Data, Base::Enemy;

  bool CanCastSkill() const override {
    return Base::CanCastSkill() && !Base::IsPlaying() && Enemy().CurrentTarget() &&
           Enemy().BlockCollider().Distance() <= Data().radius;
  }
  void CastSkill() override {
    Enemy().Flip(Enemy().CurrentTarget()->Place().x);
    Base::Play([this] { Enemy().State().Set(ActionState::AttackMelee); });
  }
  void OnMoment(Name event) override {
    for (const Stomp& stomp : StompsOf(Data()))
      if (stomp.moment == event) Strike(stomp);
  }
  void Strike(const Stomp& stomp) {
    Base::StartCooldown();
    Sound::Play(stomp.sound);
    EffectLink(stomp.effect).Show(Enemy().Place());
    const StatusOverTimeConfig stun{.creator = Enemy(), .lifeTime = stomp.stunTime};
    AreaHit{.radius = Data().radius, .time = 0.05f}.Strike(
        Enemy(), Enemy().Place(),
        {.isAoe = true, .damage = stomp.damage, .damageType = stomp.damageType, .onHit = [stun](Dummy& victim) {
           if (stun.lifeTime > 0) victim.StatusController().Add<StunStatus>(stun);
         }});
  }
};

}  // namespace

MadeSkill Stomps3033() { return std::make_unique<Stomps<EnemyData3033Skill>>(); }
MadeSkill Stomps3035() { return std::make_unique<Stomps<EnemyData3035Skill>>(); }

}  // namespace Drevan
