#include "engine/base/random.h"
#include "engine/effects/effect.h"
#include "engine/object/pool.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// Two archers who take turns.
class Tower2001 final : public ShooterTowerOf<TowerData2001> {
 public:
  const ShooterKind& Kind() const override;
  void Shoot(SoldierBase& archer) override;
  const std::vector<LifeRef<EnemyBase>>& Targets() const { return targets; }

 private:
  int TargetCount() const override { return std::max(bonus.targets, 1); }
};
COMPONENT(Tower2001, stands)

// A shower of arrows on all targets.
class Tower2001Skill1 final : public TowerSkill<Tower2001, TowerData2001::Skill1> {
 public:
  void CastSkill() override {
    const EnemyBase* target = Owner().SearchTarget().SelectTargetHpHighest();
    if (!target) return;
    SoldierBase& archer = Owner().NextSoldier();
    archer.AttackTarget(*target);
    archer.useSkill = true;
    aim = target->Place();
  }
  void Begin(SoldierBase& archer) {
    volley.Stop();
    volley = Owner().Run(Volley(archer));
    StartCooldown();
    Owner().EndCast();
  }

 private:
  // Pass after pass at the same enemies. Who is gone by then leaves his arrows to the ground.
  Routine Volley(SoldierBase& archer) {
    static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_2001_skill");
    const std::vector<LifeRef<EnemyBase>> enemies = Owner().Targets();
    const TowerData2001::Skill1& row = Data();
    const Vec2 ground = aim;
    for (int pass = 0; pass < row.numberArrow; pass++) {
      for (const auto& enemy : enemies) {
        if (BaseBullet* shot = SpawnBullet(arrow, archer.Muzzle())) {
          shot->hit.damage = row.damage * (1 + Owner().Learned().bonusDamagePerArrowSkill1);
          if (enemy) {
            shot->Launch(archer, *enemy);
          } else {
            shot->Launch(archer, ground);
          }
        }
        Owner().PlaySound(SoundConstant::Tower2001CastSkill1);
        co_await EndOfFrame();
      }
      co_await Wait(row.delayAttack);
    }
  }

  Vec2 aim;
  RoutineHandle volley;
};

// Towers nearby shoot faster.
class Tower2001Skill2 final : public TowerSkill<Tower2001, TowerData2001::Skill2> {
  void Init() override {
    static const EffectLink begins("Tower/2001_skill_2");
    Owner().PlaySound(SoundConstant::Tower2001CastSkill2);
    begins.Show(Owner().Place());
    if (SceneObject* aura = ResourceUtils::GetUnit("tower_2001_buff_atk_speed", &Owner().Object()))
      aura->Get<TowerAura>()->ActiveSkill(Owner(),
                                          {RPGStatType::AttackSpeed, Data().modifierType, Data().atkSpeedBonusPercent});
  }
};

void Tower2001::Shoot(SoldierBase& archer) {
  static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_2001");
  if (archer.useSkill) return Skills().Get<Tower2001Skill1>()->Begin(archer);
  PlaySound(SoundConstant::Tower2001Cast, 9);
  const auto& lucky = bonus.level6Stat;
  for (const auto& target : targets) {
    BaseBullet* shot = target ? SpawnBullet(arrow, archer.Muzzle()) : nullptr;
    if (!shot) continue;
    const GetDamageCalculation rolled = GetDamageCalculation::Calculate(*this);
    const bool isLucky = Random::Game().Chance(lucky.criticalRatio);
    shot->hit.damage = isLucky ? Stats().Value(RPGStatType::Damage) * lucky.criticalDamage : rolled.value;
    shot->hit.isCritical = isLucky || rolled.isCritical;
    shot->Get<Skeleton>()->SetSkin(shot->hit.isCritical ? "critical" : Level() > 2 ? "raised" : "");
    shot->Get<Effect>()->effect = shot->hit.isCritical ? "Trail/2001_critical_arrow" : "Trail/2001_arrow";
    shot->Get<Effect>()->Play();
    shot->Launch(archer, *target);
  }
}

const ShooterKind& Tower2001::Kind() const {
  static const ShooterKind kind{.soldier = "soldier_2001",
                                .skin = "2001_lv_0{0}",
                                .soldiers = 2,
                                .takesNearest = false,
                                .shootsWhileCasting = true,
                                .skills = {Skill::Make<Tower2001Skill1>, Skill::Make<Tower2001Skill2>}};
  return kind;
}

}  // namespace Drevan
