#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "engine/time/tween.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/battle/units/text_impact.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// An axe. Now and then it ends the fight with its target at once.
class Bullet2005 final : public BaseBullet {
 public:
  float koRatio = 0;

  void OnEnable() override {
    BaseBullet::OnEnable();
    Get<Skeleton>()->speed = 1;
  }

 protected:
  void Land() override {
    Get<Skeleton>()->speed = 0;  // it sticks in the ground
    BaseBullet::Land();
  }
  bool GetDamage(Dummy& victim, DamageInfo& info) override {
    if (!BaseBullet::GetDamage(victim, info)) return false;
    Sound::Play(ResourceSoundManager::GetSoundTower(2005, SoundConstant::TOWER_2005_NORMAL_ATTACK_IMPACT));
    if (!Random::Game().Chance(koRatio)) return true;
    TextImpactController::Generate(TextImpactType::KO, victim);
    info.damageType = DamageType::True;
    info.value = 1e8f;
    return true;
  }
};
COMPONENT_OF(Bullet2005, BaseBullet)

// An axe thrower.
class Tower2005 final : public ShooterTowerOf<TowerData2005> {
 public:
  const ShooterKind& Kind() const override;

  void Shoot(SoldierBase& thrower) override {
    static const TemplateLink usual("Art/Prefabs/GamePlays/Units/bullet_2005"),
        golden("Art/Prefabs/GamePlays/Units/bullet_2005_lv3");
    EnemyBase* target = Target();
    auto* axe =
        target ? static_cast<Bullet2005*>(SpawnBullet(Level() == 3 ? golden : usual, thrower.Muzzle())) : nullptr;
    if (!axe) return;
    axe->Get<Skeleton>()->SetSkin(Level() == 3 ? "raised" : "");
    PlaySound(SoundConstant::TOWER_2005_NORMAL_ATTACK);
    const bool isSpared = std::ranges::find(bonus.exceptKoEnemies, target->Id()) != bonus.exceptKoEnemies.end();
    axe->koRatio = isSpared ? 0 : bonus.koRatio;
    axe->Launch(thrower, *target);
  }
};
COMPONENT(Tower2005, stands)

// A blade that flies out and comes back. Who is crossed both ways is hit twice, and learned throwers make him bleed.
class Tower2005Skill1 final : public TowerSkill<Tower2005, Tower2005Skill1Data> {
 public:
  void CastSkill() override {
    Tower2005& tower = Owner();
    SoldierBase& thrower = tower.NextSoldier();
    tower.PlaySound(SoundConstant::TOWER_2005_SKILL_1);
    throwing.Stop();
    throwing = tower.Run(Throw(thrower));
    thrower.Cast(BranchType::Skill1, [&tower] { tower.EndCast(); });
  }

 private:
  Routine Throw(SoldierBase& thrower) {
    co_await Wait(0.5f);
    StartCooldown();
    const EnemyBase* target = Owner().SearchTarget().SelectTarget();
    SceneObject* made = target ? ResourceUtils::GetUnit("bullet_2005_skill", thrower.Muzzle()) : nullptr;
    if (!made) co_return;
    thrower.Flip(target->Place().x);
    const float reach =
        1.5f * RowOfLevel(static_cast<const TowerData2005&>(Owner().Table()).statBase, Level()).detectRangeAttack;
    DamageBox& blade = *made->Get<DamageBox>();
    blade.SetOwner(Owner());
    blade.hit = {.isAoe = true,
                 .damage = Data().damage,
                 .rate = 1 + Owner().Learned().ratioDamageSkill1,
                 .attackType = AttackType::Range,
                 .onHit = Cut(Owner())};
    const Vec2 start = thrower.Muzzle();
    blade.Run(Fly(blade, start, start + (target->Place() - start).Normalized() * reach));
  }

  static std::function<void(Dummy&)> Cut(Tower2005& tower) {
    return [tower = LifeRef<Tower2005>(tower)](Dummy& victim) {
      static const EffectLink impact("Tower/2001_archer_impact");
      if (!tower) return;
      tower->PlaySound(SoundConstant::TOWER_2005_SKILL_1_IMPACT);
      impact.Show(victim.Place() + Vec2{0, 0.2f + victim.Hover()});
      const Tower2005BonusStat& learned = tower->Learned();
      if (learned.durationSkill1Bleed <= 0) return;
      const StatusOverTimeConfig config{
          .creator = *tower, .lifeTime = learned.durationSkill1Bleed, .baseValue = learned.damageSkill1Bleed};
      auto bleed = std::make_shared<BleedStatus>(config);
      bleed->stacks = false;
      victim.StatusController().AddStatus(std::move(bleed));
    };
  }

  static Routine Fly(DamageBox& blade, Vec2 from, Vec2 to) {
    constexpr float seconds = 0.75f;  // each way
    for (int way = 0; way < 2; way++, std::swap(from, to)) {
      blade.Trigger(seconds - 2 * Time::step);
      for (float time = 0; time < seconds && blade.Owner(); time += Time::Delta()) {
        blade.Object().SetPosition(Lerp(from, to, Eased(Ease::InOut, time / seconds)));
        co_await EndOfFrame();
      }
    }
    Pool::Despawn(blade.Object());
  }

  RoutineHandle throwing;
};

// Towers nearby hit harder.
class Tower2005Skill2 final : public TowerSkill<Tower2005, Tower2005Skill2Data> {
  void Init() override {
    static const EffectLink begins("Tower/2005_skill_2");
    Owner().PlaySound(SoundConstant::TOWER_2005_SKILL_2);
    begins.Show(Owner().Place());
    if (SceneObject* aura = ResourceUtils::GetUnit("tower_2005_buff_damage", &Owner().Object()))
      aura->Get<TowerAura>()->ActiveSkill(Owner(), {RPGStatType::Damage, Data().modifyType, Data().increaseDamage});
  }
};

const ShooterKind& Tower2005::Kind() const {
  static const ShooterKind kind{
      .soldier = "soldier_2005",
      .skin = "2005_lv_0{0}",
      .spine = {.names = {{Motion::SkillPassive1, {"skill_1"}}},
                .events = {{"skill_1", Motion::AttackRange, &Does<&SoldierBase::SpawnBullet>}}},
      .takesNearest = false,
      .skills = {Skill::Make<Tower2005Skill1>, Skill::Make<Tower2005Skill2>}};
  return kind;
}

}  // namespace Drevan
