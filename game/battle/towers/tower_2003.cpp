#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// Slows everybody once.
static std::function<void(Dummy&)> Slow(Unit& by, float percent, float seconds, ModifierType order) {
  auto slowed = std::make_shared<std::vector<LifeRef<Dummy>>>();
  return [by = LifeRef<Unit>(by), percent, seconds, order, slowed](Dummy& victim) {
    if (std::ranges::find(*slowed, &victim) != slowed->end()) return;
    slowed->push_back(victim);
    const StatusOverTimeConfig config{.creator = by, .lifeTime = seconds, .intervalTime = seconds};
    victim.StatusController().Add<ModifierStatOverTime>(
        config, RPGStatType::MoveSpeed, RPGStatModifier{.order = order, .value = -percent}, StatusType::Slow);
  };
}

// A golem that throws rocks at whole groups on the ground. First skill: the ground cracks open towards an enemy.
// Second: it shakes all around and slows.
class Tower2003 final : public ShooterTowerOf<TowerData2003> {
 public:
  const ShooterKind& Kind() const override {
    static const ShooterKind kind{
        .soldier = "soldier_2003",
        .skin = "2003_lv_0{0}",
        .spine = {.names = {{Motion::SkillPassive1, {"skill_1"}}, {Motion::SkillPassive2, {"skill_2"}}}},
        .restartsCooldown = false};
    return kind;
  }
  float CooldownOf(BranchType branch) const override {
    return branch == BranchType::Skill1 ? Skill1().cooldown : Skill2().cooldown;
  }

  void ActiveSkill(BranchType branch, std::function<void()> done) override {
    GetSkill(branch)->StartCooldown();
    NextSoldier().Cast(branch, std::move(done));
  }

  void Shoot(TowerSoldier& golem) override {
    static const TemplateLink rock("Art/Prefabs/GamePlays/Units/bullet_2003");
    constexpr float seconds = 0.5f;
    const EnemyBase* target = Target();
    BaseBullet* shot = target ? SpawnBullet(rock, golem.Muzzle()) : nullptr;
    if (!shot) return;
    const Vec2 aim = target->GetFuturePosition(seconds);
    const bool isBoosted = Random::Game().Chance(bonus.level3Stat.fireBulletRatio);
    // It hurts nobody on its way.
    shot->Launch(golem, aim, seconds, [tower = LifeRef<Tower2003>(*this), aim, isBoosted](Dummy*) {
      if (tower) tower->Land(aim, isBoosted);
    });
  }

  void OnCast(TowerSoldier&, BranchType branch) override {
    PlaySound(SoundConstant::Tower2003CastSkill);
    if (branch == BranchType::Skill2) {
      Run(Slam());
    } else if (const EnemyBase* target = SearchTarget().SelectTarget()) {
      const Vec2 way = target->Place() - Place();
      Run(Crack(std::atan2(way.y, way.x) / degree));
    }
  }

 private:
  static constexpr float impactRadius = 1.1f, slamRadius = 2.2f;

  // Hurts those on the ground; 0: as much as a shot.
  void Strike(Vec2 place, float radius, float time, float damage = 0, std::function<void(Dummy&)> onHit = nullptr) {
    AreaHit{.radius = radius, .time = time}.Strike(
        *this, place, {.isAoe = true, .sparesFlyers = true, .damage = damage, .onHit = std::move(onHit)});
  }

  void Land(Vec2 place, bool isBoosted) {
    static const EffectLink impact("Tower/2003_attack_range_impact"), fire("Tower/2003_skill3_projectile_impact");
    PlaySound(SoundConstant::Tower2003Impact, 3);
    if (isBoosted) {
      Strike(place, impactRadius, 0.01f, bonus.level3Stat.fireBulletDamage);
      if (SceneObject* burning = fire.Show(place)) Pool::Despawn(*burning, bonus.level3Stat.affectedTime);
      Run(Burn(place));
    } else {
      impact.Show(place);
      Strike(place, impactRadius, 0.1f);
    }
  }

  Routine Burn(Vec2 place) {
    const Tower2003BonusStat::Level3Stat fire = bonus.level3Stat;
    for (float time = 0; time < fire.affectedTime && fire.poisonousFireRate > 0; time += fire.poisonousFireRate) {
      Strike(place, impactRadius, 0.01f, fire.poisonousFire);
      co_await Wait(fire.poisonousFireRate);
    }
  }

  // The master of the tower lets it strike twice, and slows who is hit the second time.
  Routine Crack(float angle) {
    static const EffectLink usual("Tower/2003_skill_1_crack"), boosted("Tower/2003_skill_1_crack_boosted"),
        stamp("Tower/2003_skill_1");
    const bool isBoosted = bonus.level >= 6;
    stamp.Show(Place());
    if (SceneObject* shown = (isBoosted ? boosted : usual).Show(Place())) shown->SetRotation(angle);
    Run(Open(angle, Skill1().damage * (1 + bonus.bonusDamageSkill1), nullptr));
    if (!isBoosted) co_return;
    co_await Wait(1);
    const Tower2003BonusStat::Level6Stat& second = bonus.level6Stat;
    Run(Open(angle, second.secondDamage, Slow(*this, second.slowDown, second.slowTime, ModifierType::TotalPercent)));
  }

  // Reaches further every tenth of a second.
  Routine Open(float angle, float damage, std::function<void(Dummy&)> onHit) {
    constexpr float length = 5.5f, step = 1.4f;
    SceneObject* crack = ResourceUtils::GetUnit("tower_2003_crack", Position(), angle);
    if (!crack) co_return;
    Pool::Despawn(*crack, 0.8f);
    BoxCollider& area = *crack->Get<BoxCollider>();
    area.offset = {};
    area.size = {0.01f, 1};
    DamageBox& box = *crack->Get<DamageBox>();
    box.SetOwner(*this);
    box.hit = {.isAoe = true, .sparesFlyers = true, .damage = damage, .onHit = std::move(onHit)};
    box.Trigger(0.7f);
    while (area.size.x < length) {
      co_await Wait(0.1f);
      area.offset.x += step / 2;
      area.size.x += step;
    }
  }

  Routine Slam() {
    static const EffectLink slam("Tower/2003_skill_2");
    slam.Show({}, &Object());
    const TowerData2003::Skill2& row = Skill2();
    const auto slow = Slow(*this, row.slowPercent, row.time, row.modifierType);
    co_await Wait(0.2f);
    for (int pulse = 0; pulse < 3; pulse++) {
      Strike(Place(), slamRadius, 0.1f, row.damage, slow);
      co_await Wait(0.5f);
    }
  }
};
COMPONENT(Tower2003, stands)

}  // namespace Drevan
