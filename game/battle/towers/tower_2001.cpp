#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// Two archers who take turns. First skill: a shower of arrows on all targets. Second: towers nearby shoot faster.
class Tower2001 final : public ShooterTowerOf<TowerData2001> {
 public:
  const ShooterKind& Kind() const override {
    static const ShooterKind kind{.soldier = "soldier_2001",
                                  .skin = "2001_lv_0{0}",
                                  .soldiers = 2,
                                  .takesNearest = false,
                                  .shootsWhileCasting = true,
                                  .skills = {SkillType::ActiveTarget, SkillType::Passive}};
    return kind;
  }
  float CooldownOf(BranchType branch) const override { return branch == BranchType::Skill1 ? Skill1().cooldown : 0; }

  void ActiveSkill(BranchType branch, std::function<void()> done) override {
    if (branch == BranchType::Skill2) return SpreadAura();
    const EnemyBase* target = SearchTarget().SelectTargetHpHighest();
    if (!target) return;
    TowerSoldier& archer = NextSoldier();
    archer.AttackTarget(*target);
    archer.useSkill = true;
    aim = target->Place();
    volleyBegins = std::move(done);
  }

  void Shoot(TowerSoldier& archer) override {
    if (archer.useSkill) {
      volley.Stop();
      volley = Run(Volley(archer));
      GetSkill(BranchType::Skill1)->StartCooldown();
      if (const auto begins = std::exchange(volleyBegins, nullptr)) begins();
      return;
    }
    PlaySound(SoundConstant::Tower2001Cast, 9);
    static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_2001");
    const auto& critical = bonus.level6Stat;
    for (const auto& target : targets) {
      BaseBullet* shot = target ? SpawnBullet(arrow, archer.Muzzle()) : nullptr;
      if (!shot) continue;
      shot->Launch(archer, *target);
      shot->damageInfo.isCritical = Random::Game().Chance(critical.criticalRatio);
      shot->damageInfo.value =
          Stats().Value(RPGStatType::Damage) * (shot->damageInfo.isCritical ? critical.criticalDamage : 1);
    }
  }

 private:
  int TargetCount() const override { return std::max(bonus.targets, 1); }
  // Pass after pass at the same enemies. Who is gone by then leaves his arrows to the ground.
  Routine Volley(TowerSoldier& archer) {
    static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_2001_skill");
    const std::vector<LifeRef<EnemyBase>> enemies = targets;
    const TowerData2001::Skill1& row = Skill1();
    const Vec2 ground = aim;
    for (int pass = 0; pass < row.numberArrow; pass++) {
      for (const auto& enemy : enemies) {
        if (BaseBullet* shot = SpawnBullet(arrow, archer.Muzzle())) {
          if (enemy) {
            shot->Launch(archer, *enemy);
          } else {
            shot->Launch(archer, ground);
          }
          shot->damageInfo.isCritical = false;
          shot->damageInfo.value = row.damage * (1 + bonus.bonusDamagePerArrowSkill1);
        }
        PlaySound(SoundConstant::Tower2001CastSkill1);
        co_await EndOfFrame();
      }
      co_await Wait(row.delayAttack);
    }
  }

  void SpreadAura() {
    static const EffectLink begins("Tower/2001_skill_2");
    PlaySound(SoundConstant::Tower2001CastSkill2);
    begins.Show(Place());
    SceneObject* aura = ResourceUtils::GetUnit("tower_2001_buff_atk_speed", &Object());
    if (!aura) return;
    aura->Get<TowerAura>()->ActiveSkill(
        *this, {RPGStatType::AttackSpeed, Skill2().modifierType, Skill2().atkSpeedBonusPercent});
  }

  Vec2 aim;
  std::function<void()> volleyBegins;
  RoutineHandle volley;
};
COMPONENT(Tower2001, stands)

}  // namespace Drevan
