#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/contact/status_area.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// A pepper pot that waits for somebody to step on it. It takes along what its tower has learned, and outlives it.
class Tower2007Bomb final : public Unit {
 public:
  void Lay(const Building& tower, const Tower2007BonusStat::Level6Stat& learned) {
    SetId(tower.Id());
    damageType = tower.damageType;
    lesson = learned;
    SetShown(true);
    Get<Collider>()->SetEnabled(false);
    Run(Arm());
  }
  void Remove() override { Pool::Despawn(Object()); }
  void OnUpdate(float) override {}

  void OnContactEnter(Collider&, Collider& other) override {
    static const EffectLink impact("Tower/2007_bomb_upgrade_impact");
    const Dummy* victim = BodyCollider::Find(other);
    if (!victim || victim->GetMoveType() == MoveType::Fly) return;
    if (!Get<Collider>()->IsEnabled()) return;  // several stepped on it at once
    Get<Collider>()->SetEnabled(false);
    SetShown(false);
    impact.Show(Place());
    const auto slow = [mine = LifeRef<Tower2007Bomb>(*this)](Dummy& hit) {
      if (!mine) return;
      const StatusOverTimeConfig config{.creator = *mine, .lifeTime = mine->lesson.durationLevel6};
      const RPGStatModifier modifier{.order = ModifierType::TotalPercent,
                                     .value = -mine->lesson.decreaseMoveSpeedLevel6};
      hit.StatusController().Add<ModifierStatOverTime>(config, RPGStatType::MoveSpeed, modifier, StatusType::Slow);
    };
    AreaHit{.radius = 1.1f, .delayTime = 0.1f}.Strike(
        *this, Place(), {.isAoe = true, .sparesFlyers = true, .damage = lesson.damageLevel6, .onHit = slow});
    Pool::Despawn(Object(), 0.3f);
  }

 private:
  Routine Arm() {
    constexpr float change = 0.6f;
    Spine().SetAnimation(0, "appear", false);
    co_await Wait(change);
    Spine().SetAnimation(0, "phase_1", true);
    co_await Wait(lesson.waitingDurationLevel6);
    Spine().SetAnimation(0, "phase_1_to_phase_2", false);
    co_await Wait(change);
    Spine().SetAnimation(0, "phase_2", true);
    Get<Collider>()->SetEnabled(true);
  }

  Tower2007BonusStat::Level6Stat lesson;
};
COMPONENT(Tower2007Bomb)

// A gunner who lobs pepper bombs at whole groups on the ground.
class Tower2007 final : public ShooterTowerOf<TowerData2007> {
 public:
  const ShooterKind& Kind() const override;

  void Shoot(SoldierBase& gunner) override {
    static const TemplateLink bomb("Art/Prefabs/GamePlays/Units/bullet_2007");
    if (const EnemyBase* target = Target())
      Lob(bomb, gunner.Muzzle(), target->GetFuturePosition(0.4f), 0.4f, &Tower2007::Land);
  }

  // What lands there calls `landed`, if the tower still stands. It hurts nobody on its way.
  template <class Landed>
  void Lob(const TemplateLink& what, Vec2 from, Vec2 aim, float seconds, Landed landed) {
    BaseBullet* shot = SpawnBullet(what, from);
    if (!shot) return;
    shot->Launch(*this, aim, seconds, [tower = LifeRef<Tower2007>(*this), aim, landed](Dummy*) {
      if (tower && tower->IsOn()) std::invoke(landed, *tower, aim);
    });
  }

  // Hurts those on the ground; 0: as much as a shot.
  void Strike(Vec2 place, float radius, float damage = 0, std::function<void(Dummy&)> onHit = nullptr) {
    AreaHit{.radius = radius, .time = 0.1f}.Strike(
        *this, place, {.isAoe = true, .sparesFlyers = true, .damage = damage, .onHit = std::move(onHit)});
  }

 private:
  void Land(Vec2 place) {
    static const EffectLink impact("Tower/2007_attack_range_impact");
    const float radius = Row().aoeRadius;
    PlaySound(SoundConstant::TOWER_2007_NORMAL_ATTACK_IMPACT, 3);
    if (SceneObject* shown = impact.Show(place)) shown->SetLocalScale(radius);
    Strike(place, radius);
    if (!Random::Game().Chance(bonus.level6Stat.ratioLevel6)) return;
    if (SceneObject* mine = ResourceUtils::GetUnit("tower_2007_bomb_upgrade", place))
      mine->Get<Tower2007Bomb>()->Lay(*this, bonus.level6Stat);
  }
};
COMPONENT(Tower2007, stands)

// The chilli ring: the ground all around the tower burns. It needs no gunner.
class Tower2007Skill2 final : public TowerSkill<Tower2007, Tower2007Skill2Data> {
 public:
  bool CanCastSkill() const override {
    const EnemyBase* target = Owner().Target();
    return Base::CanCastSkill() && target && Distance(target->Place(), Owner().Place()) < Data().range;
  }
  void CastSkill() override {
    static const EffectLink ring("Tower/2007_skill_2");
    Base::CastSkill();
    Tower2007& tower = Owner();
    tower.PlaySound(SoundConstant::TOWER_2007_SKILL_2_ACTIVE);
    if (SceneObject* shown = ring.Show(tower.Place())) shown->SetLocalScale(Data().range * 0.5f);
    const StatusOverTimeConfig fire{.creator = tower,
                                    .lifeTime = Data().burnDuration,
                                    .intervalTime = 1,
                                    .baseValue = Data().damage * (1 + tower.Learned().bonusSkill2Damage)};
    const auto burn = [fire](Dummy& victim) {
      if (victim.GetMoveType() != MoveType::Fly) victim.StatusController().Add<DamageOverTime>(fire);
    };
    AreaHit{.radius = Data().range, .time = 1.8f}.Strike(tower, tower.Place(),
                                                         {.isAoe = true, .damage = Data().damage, .onHit = burn});
    tower.EndCast();
  }
};

// A popper that bursts into small ones.
class Tower2007Skill1 final : public TowerSkill<Tower2007, Tower2007Skill1Data> {
 public:
  float CooldownTime() const override { return Base::CooldownTime() * (1 - Owner().Learned().bonusSkill1Cooldown); }
  // A ring that is ready goes first.
  bool CanCastSkill() const override {
    const auto* ring = Owner().Skills().Get<Tower2007Skill2>();
    return Base::CanCastSkill() && !(ring->IsReady() && ring->CanCastSkill());
  }
  void CastSkill() override {
    Base::CastSkill();
    Tower2007& tower = Owner();
    tower.PlaySound(SoundConstant::TOWER_2007_SKILL_1_LAUNCH);
    tower.NextSoldier().Cast(BranchType::Skill1, [&tower] { tower.EndCast(); });
  }
  void OnMoment(Name) override {
    static const TemplateLink popper("Art/Prefabs/GamePlays/Units/bullet_2007_skill_1");
    const EnemyBase* target = Owner().SearchTarget().SelectTarget();
    if (!target) return;
    Owner().Lob(popper, Owner().Soldiers().front()->Muzzle(), target->GetFuturePosition(0.5f), 0.5f,
                [](Tower2007& tower, Vec2 place) {
                  tower.Skills().Get<Tower2007Skill1>()->Explode(place, false);
                  tower.Run(Scatter(tower, place));
                });
  }
  void OnDead() override {
    for (const LifeRef<SceneObject>& one : std::exchange(fires, {}))
      if (one) Pool::Despawn(*one);
  }

 private:
  void Explode(Vec2 place, bool isSmall) {
    static const EffectLink big("Tower/2007_skill_1_impact"), small("Tower/2007_skill_1_impact_mini");
    const Tower2007Skill1Data& row = Data();
    const float radius = isSmall ? row.childBombRadius : row.parentBombRadius;
    if (SceneObject* shown = (isSmall ? small : big).Show(place))
      shown->SetLocalScale(radius / (isSmall ? 1.245f : 1.3f));
    Owner().PlaySound(isSmall ? SoundConstant::TOWER_2007_SKILL_1_SMALL_IMPACT
                              : SoundConstant::TOWER_2007_SKILL_1_MAIN_IMPACT);
    Owner().Strike(place, radius, isSmall ? row.childBombDamage : row.parentBombDamage);
    if (Owner().Learned().level3Stat.durationLevel3 > 0) Burn(place, radius, isSmall);
  }

  void Burn(Vec2 place, float radius, bool isSmall) {
    static const EffectLink big("Tower/2007_skill_1_impact_burn"), small("Tower/2007_skill_1_impact_mini_burn");
    const Tower2007BonusStat::Level3Stat& fire = Owner().Learned().level3Stat;
    std::erase_if(fires, [](const LifeRef<SceneObject>& one) { return !one; });
    if (SceneObject* shown = (isSmall ? small : big).Show(place)) {
      Pool::Despawn(*shown, fire.durationLevel3);
      fires.push_back(*shown);
    }
    SceneObject* ground = ResourceUtils::GetUnit("tower_2007_fire", place);
    if (!ground) return;
    fires.push_back(*ground);
    ground->Get<CircleCollider>()->radius = radius;
    ground->Get<Dump>()->InitDump<DamageOverTime>({.damage = fire.damagePerSecondLevel3,
                                                   .damageType = Owner().damageType,
                                                   .effectOnType = {EffectOnType::GroundEnemy}},
                                                  Owner());
    Pool::Despawn(*ground, fire.durationLevel3);
  }

  // Each small one has a place of its own, so there are no more of them than places.
  static Routine Scatter(Tower2007& tower, Vec2 middle) {
    static const TemplateLink popper("Art/Prefabs/GamePlays/Units/bullet_2007_skill_1_mini");
    std::vector<Vec2> places = {{1.2f, 0},  {0.8f, 0.75f},   {0, 1},  {-0.8f, 0.75f},
                                {-1.2f, 0}, {-0.8f, -0.75f}, {0, -1}, {0.8f, -0.75f}};
    const int count = std::min(tower.Skills().Get<Tower2007Skill1>()->Data().bombQuantity, int(places.size()));
    for (int i = 0; i < count; i++) {
      const auto place = places.begin() + Random::Game().Int(0, int(places.size()));
      tower.Lob(popper, middle, middle + *place, 0.25f,
                [](Tower2007& by, Vec2 at) { by.Skills().Get<Tower2007Skill1>()->Explode(at, true); });
      places.erase(place);
      co_await Wait(0.1f);
    }
  }

  std::vector<LifeRef<SceneObject>> fires;  // what burns, and its flames
};

const ShooterKind& Tower2007::Kind() const {
  static const ShooterKind kind{
      .soldier = "soldier_2007",
      .skin = "2007_lv_0{0}",
      .spine = {.names = {{Motion::AttackRange, {"attack_range"}}, {Motion::SkillPassive1, {"skill_1"}}}},
      .skills = {Skill::Make<Tower2007Skill1>, Skill::Make<Tower2007Skill2>}};
  return kind;
}

}  // namespace Drevan
