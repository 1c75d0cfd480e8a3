#include "game/battle/enemies/casts.h"

#include "engine/sound/sound.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/contact/target_collection.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan {

using namespace Engine;

namespace {

// A cooldown that is over already, whatever it did in its last life.
constexpr float atOnce = 0.001f;

// --- stomps

struct Stomp {
  float damage, stunTime;
  std::optional<DamageType> damageType{};
  const char* effect;
  std::string sound;
};

struct StompRow {
  float cooldown, radius;
  std::vector<Stomp> stomps;  // one for each moment
};

StompRow StompOf3033(const EnemyBase& enemy) {
  const EnemyData3033Skill& row = TableOf<EnemyData3033>(enemy).GetSkill1(enemy.level);
  return {row.cooldown,
          row.radius,
          {{row.damage, row.stunTime, DamageType::Physical, "Enemy/3033_skill_2_impact",
            ResourceSoundManager::GetSoundEnemy(3033, SoundConstant::ENEMY_3033_SKILL())}}};
}

StompRow StompOf3035(const EnemyBase& enemy) {
  const auto& row = TableOf<EnemyData3035>(enemy).GetSkill1(enemy.level);
  return {row.cooldown,
          row.radius,
          {{row.damageLight,
            0,
            {},
            "Enemy/3035_skill_2_impact_1",
            ResourceSoundManager::GetSoundEnemy(3033, SoundConstant::ENEMY_3033_SKILL())},
           {row.damageHeavy,
            row.stunDuration,
            {},
            "Enemy/3035_skill_2_impact_2",
            ResourceSoundManager::GetSoundEnemy(3035, SoundConstant::ENEMY_3035_SKILL_IMPACT_2)}}};
}

// Shakes the ground under those around it once somebody holds it up.
class Stomps final : public CastsSkill {
 public:
  explicit Stomps(StompRow (*read)(const EnemyBase& enemy)) : read(read) {}

 private:
  void Init() override {
    row = read(Enemy());
    timeCooldown = atOnce;
  }
  bool CanCastSkill() const override {
    return CastsSkill::CanCastSkill() && !IsCasting() && Enemy().CurrentTarget() &&
           Enemy().BlockCollider().Distance() <= row.radius;
  }
  void CastSkill() override {
    Begin(*Enemy().CurrentTarget(), [this] { Enemy().State().Set(ActionState::AttackMelee); });
  }
  void OnMoment(int which) override {
    const Stomp& stomp = row.stomps[std::size_t(which)];
    StatCooldown();
    timeCooldown = row.cooldown;
    Sound::Play(stomp.sound);
    EffectLink(stomp.effect).Show(Enemy().Place());
    const StatusOverTimeConfig stun{.creator = Enemy(), .lifeTime = stomp.stunTime};
    AreaHit{.radius = row.radius, .time = 0.05f}.Strike(
        Enemy(), Enemy().Place(),
        {.isAoe = true, .damage = stomp.damage, .damageType = stomp.damageType, .onHit = [stun](Dummy& victim) {
           if (stun.lifeTime > 0) victim.StatusController().Add<StunStatus>(stun);
         }});
  }

  StompRow (*read)(const EnemyBase& enemy);
  StompRow row;
};

// --- special shots

BaseBullet* Shoot(const EnemyBase& enemy, const char* what) {
  return SpawnBullet(TemplateLink("Art/Prefabs/GamePlays/Units/" + std::string(what)), enemy.Muzzle());
}

// Nobody speaks with a toffee in his mouth.
class Hushes final : public CastsSkill {
  void Init() override { timeCooldown = atOnce; }
  bool CanCastSkill() const override {
    const Dummy* target = Enemy().CurrentTarget();
    return CastsSkill::CanCastSkill() && !IsCasting() && target && target->IsAlive();
  }
  void CastSkill() override {
    CastsSkill::CastSkill();
    timeCooldown = Row().cooldown;
    Begin(*Enemy().CurrentTarget(), [this] { Enemy().ResetTarget(); });
  }
  void OnMoment(int) override {
    Dummy* target = Enemy().CurrentTarget();
    BaseBullet* shot = target ? Shoot(Enemy(), "bullet_3027_skill_1") : nullptr;
    if (!shot) return;
    const EnemyData3027Skill1& row = Row();
    shot->Launch(Enemy(), target->Place(), 0.5f,
                 [self = LifeRef<EnemyBase>(Enemy()), at = LifeRef<Dummy>(target), row](Dummy*) {
                   static const EffectLink impact("Units/3027_skill_1_impact");
                   if (!self || !at || !at->IsAlive()) return;
                   impact.Show(at->Place());
                   Sound::Play(SoundConstant::ENEMY_3027_Skill);
                   const StatusOverTimeConfig silence{.creator = *self, .lifeTime = row.timeSlient};
                   AreaHit{.radius = row.skillRange, .delayTime = 0.2f}.Strike(
                       *self, at->Place(), {.isAoe = true, .damage = row.damage, .onHit = [silence](Dummy& victim) {
                                              victim.StatusController().Add<SilentStatus>(silence);
                                            }});
                 });
  }
  const EnemyData3027Skill1& Row() const { return TableOf<EnemyData3027>(Enemy()).GetSkill1(Enemy().level); }
};

// After a while it sees far, until it has shot at the first who comes into its sight.
class ShootsFar final : public CastsSkill {
  void Init() override {
    farAt = Time::Now() + Row().timeDoSkill;
    isFar = hasShot = false;
  }
  void Update(float) override {
    if (hasShot && isFar && !IsCasting()) SetFar(false);
    if (hasShot || Time::Now() < farAt) return;
    if (!isFar) SetFar(true);
    Dummy* target = Enemy().CanControl() ? Sight().SelectTarget() : nullptr;
    if (!target || !Begin(*target, [this] { Act(Enemy(), Motion::Move); })) return;
    Enemy().SetTarget(target);
    hasShot = true;
  }
  void OnMoment(int) override {
    Dummy* target = Enemy().CurrentTarget();
    if (BaseBullet* shot = target ? Shoot(Enemy(), "bullet_3024_skill_1") : nullptr) shot->Launch(Enemy(), *target);
  }
  void SetFar(bool far) {
    isFar = far;
    Sight().Get<CircleCollider>()->radius = Enemy().EnemyData().detectRangeAttack * (far ? Row().detectRangeSkill : 1);
  }
  EnemyRangerSearchTarget& Sight() const {
    return *Enemy().Object().GetInChildren<EnemyRangerSearchTarget>(Search::All);
  }
  const EnemyData3024Skill1& Row() const { return TableOf<EnemyData3024>(Enemy()).GetSkill1(Enemy().level); }

  double farAt = 0;
  bool isFar = false, hasShot = false;
};

}  // namespace

EnemySkill Stomps3033() { return std::make_unique<Stomps>(StompOf3033); }
EnemySkill Stomps3035() { return std::make_unique<Stomps>(StompOf3035); }
EnemySkill Hushes3027() { return std::make_unique<Hushes>(); }
EnemySkill ShootsFar3024() { return std::make_unique<ShootsFar>(); }

}  // namespace Drevan
